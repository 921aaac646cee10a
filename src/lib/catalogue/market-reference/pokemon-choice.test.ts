/*
 * Checks which of a card's price rows is chosen with and without a wanted variant, using rows that
 * differ in variant, condition, price type and amount. It also checks that a yen row keeps its
 * currency.
 */
import { expect, test } from 'vitest'
import { choosePokemonPrice } from './pokemon-choice'

const charizard = { card_id: 'base1-4', name: 'Charizard' }

const price = (variant: string, condition: string, market_price: number | null, fields = {}) => ({
  variant,
  condition,
  market_price,
  price_type: 'raw',
  currency: 'USD',
  ...fields,
})

/**
 * The graded row has the same variant and condition as the one at 410.5, so only its price type,
 * written with a capital, keeps it out.
 */
const prices = [
  price('unlimitedHolofoil', 'NM', 9000, { price_type: 'Graded' }),
  price('unlimitedHolofoil', 'LP', 320),
  price('unlimitedHolofoil', 'NM', 410.5),
  price('firstEditionShadowlessHolofoil', 'NM', 8200, { price_type: '' }),
  price('shadowlessHolofoil', 'NM', null),
]

test.each([
  ['the unlimited print in the best condition, never a graded one', null, 'unlimitedHolofoil', 410.5],
  [
    'a wanted variant in any spelling',
    'First Edition Shadowless-Holofoil',
    'firstEditionShadowlessHolofoil',
    8200,
  ],
  ['no other variant in place of an unpriced one', 'shadowlessHolofoil', 'shadowlessHolofoil', null],
  ['no other variant in place of an unknown one', 'staffPromo', 'staffPromo', null],
  ['the usual print for a key without letters', '--', 'unlimitedHolofoil', 410.5],
])('chooses %s', (_, variantKey, variant, source_amount) => {
  // For a match, the expected variant is the row's own spelling; without a priced match, it is the
  // key as requested.
  expect(choosePokemonPrice(charizard, prices, variantKey)).toMatchObject({
    card_name: 'Charizard',
    card_code: 'base1-4',
    variant,
    source_amount,
  })
})

test('a yen price stays one in yen', () => {
  const yen = [price('holofoil', 'NM', 32000, { currency: 'JPY' })]
  expect(choosePokemonPrice(charizard, yen, null)).toMatchObject({
    source_currency: 'JPY',
    source_amount: 32000,
  })
})
