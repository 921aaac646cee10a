import { expect, test } from 'vitest'
import { parseDealsOverride } from './deals-override'
import { describePriceAnomaly } from './price-anomaly'
import { composeRejectionReason } from './rejection-reason'

test.each([
  ['Wrong category', '', 'Wrong category'],
  ['Suspicious price', '  compare ', 'Suspicious price — compare'],
  ['Other', ' The seal is open. ', 'The seal is open.'],
  ['Other', '  ', ''],
] as const)('%s with "%s" tells the seller "%s"', (preset, details, reason) => {
  expect(composeRejectionReason(preset, details)).toBe(reason)
})

test.each([
  [-0.6, 'Price low -60%'],
  [-0.59, null],
  [1.99, null],
  [2, 'Price high +200%'],
  [null, null],
])('a price score of %s shows %s', (score, text) => {
  expect(describePriceAnomaly(score)).toBe(text)
})

test.each([
  [' 7 ', 7],
  ['0', 0],
  ['3.9', 3],
  ['+12 deals', 12],
  ['  ', null],
  ['many', 'invalid'],
  ['-1', 'invalid'],
])('"%s" as a number of deals is %s', (text, count) => {
  expect(parseDealsOverride(text)).toBe(count)
})
