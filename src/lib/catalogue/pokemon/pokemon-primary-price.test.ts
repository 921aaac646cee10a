import { expect, test } from 'vitest'
import { pickPrimaryPokemonPrice, pokemonConditionRank, pokemonVariantRank } from './pokemon-primary-price'

const price = (variant: string, condition: string, market_price: number | string | null) => ({
  variant,
  condition,
  market_price,
})

test.each([
  ['the print decides first', [price('holofoil', 'NM', 50), price('unlimitedHolofoil', 'NM', 3)], 1],
  ['for equal prints, the condition decides', [price('holofoil', 'LP', 10), price('holofoil', 'NM', 5)], 1],
  [
    'for equal conditions, the higher price decides',
    [price('normal', 'NM', 2), price('normal', 'NM', '3')],
    1,
  ],
  ['a first edition is never chosen', [price('firstEdition', 'NM', 165), price('unlimited', 'LP', 6)], 1],
  ['a "1st Edition" is never chosen', [price('1st Edition', 'NM', 165), price('shadowless', 'NM', 40)], 1],
  ['a stamped copy is never chosen', [price('pokemonCenterStamp', 'NM', 80), price('unlimited', 'NM', 6)], 1],
  ['equal rows keep their order', [price('normal', 'NM', 2), price('normal', 'NM', 2)], 0],
])('%s', (_, prices, index) => {
  expect(pickPrimaryPokemonPrice(prices)).toBe(prices[index])
})

test('a row without a market price never stands for the card', () => {
  expect(pickPrimaryPokemonPrice([price('normal', 'NM', null), price('holofoil', 'NM', 0)])).toBeNull()
})

test('prints and conditions rank in the order collectors expect', () => {
  const variants = ['Unlimited Holofoil', 'Holofoil', 'normal', 'unlimitedCosmosHolo', '1st Edition Holofoil']
  expect([...variants, 'reverseHolofoil', 'reverse', '151'].map(pokemonVariantRank)).toEqual([
    0, 1, 2, 3, 4, 5, 6, 9,
  ])
  expect(['NM', 'lp', 'DMG', 'Near Mint', ''].map(pokemonConditionRank)).toEqual([0, 1, 4, 8, 8])
})
