/*
 * Checks which of a card's prices `choosePokemonPrice` picks, with and without a wanted variant.
 */
import { expect, test } from 'vitest'
import { choosePokemonPrice } from './pokemon-choice'

const charizard = { card_id: 'base1-4', name: 'Charizard' }

/**
 * The graded row has the highest price and the LP row precedes the NM one, so taking the highest
 * or the first raw price would fail. The empty `price_type` must count as ungraded.
 */
const prices = [
  { variant: 'unlimitedHolofoil', condition: 'NM', price_type: 'Graded', market_price: 9000 },
  { variant: 'unlimitedHolofoil', condition: 'LP', price_type: 'raw', market_price: 320 },
  { variant: 'unlimitedHolofoil', condition: 'NM', price_type: 'raw', market_price: 410.5 },
  { variant: 'firstEditionShadowlessHolofoil', condition: 'NM', price_type: '', market_price: 8200 },
  { variant: 'shadowlessHolofoil', condition: 'NM', price_type: 'raw', market_price: null },
]

// A null amount is expected where the wanted variant has no price, even though other variants have
// one.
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
  ['a key without letters as if there were none', '--', 'unlimitedHolofoil', 410.5],
])('%s', (_, variantKey, variant, source_amount) => {
  // `toMatchObject` ignores further fields of the result.
  expect(choosePokemonPrice(charizard, prices, variantKey)).toMatchObject({
    card_name: 'Charizard',
    card_code: 'base1-4',
    variant,
    source_amount,
  })
})
