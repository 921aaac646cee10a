import { expect, test } from 'vitest'
import { findPricedVariants, sortVariants } from './pokemon-variants'

const price = (variant: string | null, condition: string, market: number | string | null, low = 0) => ({
  variant,
  condition,
  market_price: market,
  low_price: low,
  currency: null,
})

test('a print has the price of its best condition, or the lowest offer where nothing was sold', () => {
  expect(
    findPricedVariants([
      price('holofoil', 'LP', 30),
      price('holofoil', 'NM', '40'),
      price('holofoil', 'NM', 45),
      price('normal', 'NM', 0, 3.5),
      price('reverseHolofoil', 'NM', null),
      price(' ', 'NM', 9),
    ]),
  ).toEqual([
    { variant: 'holofoil', condition: 'NM', market_price: 40, low_price: null, currency: 'USD' },
    { variant: 'normal', condition: 'NM', market_price: null, low_price: 3.5, currency: 'USD' },
  ])
})

test('variants are offered to sellers with the most common ones first', () => {
  const shuffled = [
    'firstEdition',
    'promo',
    'unlimited',
    'reverseHolofoil',
    'cosmosHolofoil',
    'firstEditionHolofoil',
    'normal',
    'Holofoil',
    'unlimited-holofoil',
  ]
  expect(
    sortVariants(findPricedVariants(shuffled.map((name) => price(name, 'NM', 1)))).map((v) => v.variant),
  ).toEqual(shuffled.toReversed())
})
