import { expect, test } from 'vitest'
import {
  formatPhpEstimate,
  formatSourceAmount,
  hasUsableReference,
  toMarketReference,
  withoutPrice,
} from './market-reference'

const request = { game: 'pokemon', cardId: 'base1-4' }
const choice = {
  ...withoutPrice('Charizard', 'base1-4', 'holofoil'),
  source_currency: 'USD',
  source_amount: 400,
} as const

test('a price is turned into pesos with the rate, unrounded', () => {
  expect(toMarketReference(request, choice, 57.1235)).toMatchObject({
    php: 400 * 57.1235,
    fx_rate: 57.1235,
    label: 'Holvane Market Reference',
  })
})

test('without a rate the dollar price stands alone and is still a reference', () => {
  const reference = toMarketReference(request, choice, null)
  expect(reference).toMatchObject({ php: null, fx_rate: null, source_amount: 400 })
  expect(hasUsableReference(reference)).toBe(true)
  expect(formatPhpEstimate(reference.php)).toBeNull()
})

test('without a price there is no reference', () => {
  const reference = toMarketReference(request, withoutPrice('Charizard', 'base1-4'), null)
  expect(reference.label).toBeNull()
  expect(hasUsableReference(reference)).toBe(false)
  expect(hasUsableReference(null)).toBe(false)
})

test.each([
  [1234.5, 'USD', '$1234.50 USD'],
  [1000.4, 'JPY', '¥1,000 JPY'],
  [0, 'USD', null],
  [1000, 'EUR', null],
])('%j %s is spelled out as %s', (amount, currency, text) => {
  expect(formatSourceAmount(amount, currency)).toBe(text)
})
