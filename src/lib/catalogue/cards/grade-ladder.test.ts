import { expect, test } from 'vitest'
import { flagAnomalies, tierLabel } from './grade-ladder'

const psa = (grade: string, market_price: number | null, more = {}) => ({
  company: 'PSA',
  variant: 'holofoil',
  grade,
  market_price,
  ...more,
})

test.each([
  [
    'a grade is beaten by the most expensive lower one',
    [psa('10', 500), psa('9', 650), psa('8', 700, { company: ' psa' })],
    [8, 8, null],
  ],
  [
    'a perfect 10 ranks above a plain one',
    [psa('10', 900, { is_perfect: true }), psa('10', 950)],
    [10, null],
  ],
  ['equal prices are no anomaly', [psa('10', 5), psa('9', 5)], [null, null]],
  ['different variants are not compared', [psa('10', 5), psa('9', 9, { variant: 'normal' })], [null, null]],
  [
    'rows without a grade or a price are ignored',
    [psa('10', 5), psa('', 9), psa('Authentic', 9), psa('10.5', null)],
    [null, null, null, null],
  ],
])('%s', (_, rows, beatenBy) => {
  expect(flagAnomalies(rows).map(({ anomaly }) => anomaly?.beatenByTier ?? null)).toEqual(beatenBy)
})

test.each([
  ['bgs ', 10.5, '10 Black Label'],
  ['CGC', 10.5, '10 Pristine'],
  ['PSA', 10.5, '10'],
  ['BGS', 9.5, '9.5'],
])('at %s the tier %s reads %s', (company, tier, label) => {
  expect(tierLabel(company, tier)).toBe(label)
})
