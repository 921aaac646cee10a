/*
 * Checks which of several price rows is chosen for display, and that rows without a usable amount
 * yield no price.
 */
import { expect, test } from 'vitest'
import { pickPrimaryRiftboundPrice, primaryDisplayUsd, type RiftboundPrice } from './riftbound-price'

/**
 * Defaults to the best rank in type, condition and variant, so each case spells out just what
 * differs.
 */
const row = (fields: RiftboundPrice): RiftboundPrice => ({
  price_type: 'raw',
  condition: 'NM',
  variant_name: 'Normal',
  market_usd: 1,
  ...fields,
})

// The number is the index of the row that must win. In the fourth case, a market price of 0
// doesn't count, so the low price of 4 beats 2.50.
test.each([
  ['an ungraded price beats a better condition', [row({ price_type: '' }), row({ condition: 'LP' })], 1],
  ['a spelled-out condition comes last', [row({ condition: 'Near Mint' }), row({ condition: 'DM' })], 1],
  [
    'the plain print comes first, then foils',
    [
      row({ variant_name: '' }),
      row({ variant_name: 'Alternate Art' }),
      row({ variant_name: 'Reverse Foil' }),
    ],
    2,
  ],
  ['the higher amount wins', [row({ market_usd: '2.50' }), row({ market_usd: 0, low_usd: 4 })], 1],
  ['other names of the fields count as well', [row({}), { type: 'raw', condition: 'M', market_price: 9 }], 0],
])('%s', (_, prices, index) => {
  // `toBe` compares identity: the row itself must come back, not a copy.
  expect(pickPrimaryRiftboundPrice(prices)).toBe(prices[index])
})

test('a card without any amount has no price', () => {
  expect(
    pickPrimaryRiftboundPrice([row({ market_usd: null }), row({ market_usd: 'n/a', low_usd: -1 })]),
  ).toBeNull()
  expect(primaryDisplayUsd(null)).toBeNull()
  expect(primaryDisplayUsd(row({ market_usd: 0, low_usd: 4 }))).toBe(4)
})
