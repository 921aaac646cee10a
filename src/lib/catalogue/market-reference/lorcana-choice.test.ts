import { expect, test } from 'vitest'
import { chooseLorcanaPrice, parseLorcanaCardId } from './lorcana-choice'

const elsa = { name: 'Elsa', version: 'Spirit of Winter' }

const price = (variant_name: string, condition: string, market_usd: number | null, fields = {}) => ({
  variant_name,
  condition,
  market_usd,
  price_type: 'raw',
  company: '',
  grade: '',
  is_perfect: false,
  is_signed: false,
  is_error: false,
  ...fields,
})

const prices = [
  price('coldFoil', 'NM', 21),
  price('normal', 'LP', 9),
  price('normal', 'NM', 12),
  price('normal', 'NM', 400, { price_type: 'graded', company: 'PSA', grade: '10' }),
  price('normal', 'NM', 90, { is_signed: true }),
  price('enchanted', 'LP', 700),
  price('enchanted', 'NM', null),
]

test.each([
  ['the plain print in the best condition', null, 'normal', 12],
  ['a wanted variant in any case', 'COLDFOIL', 'coldFoil', 21],
  ['no worse condition in place of an unpriced best one', 'enchanted', null, null],
])('chooses %s', (_, variant, chosen, source_amount) => {
  expect(chooseLorcanaPrice('LOR1-42', elsa, prices, variant)).toMatchObject({
    card_name: 'Elsa — Spirit of Winter',
    card_code: 'LOR1-42',
    variant: chosen,
    source_amount,
  })
})

test.each([
  ['LOR1-42__coldFoil', { scrydexId: 'LOR1-42', variant: 'coldFoil' }],
  ['LOR1-42__', { scrydexId: 'LOR1-42__', variant: null }],
  ['LOR1-42', { scrydexId: 'LOR1-42', variant: null }],
])('%s names its card and variant', (cardId, parsed) => {
  expect(parseLorcanaCardId(cardId)).toEqual(parsed)
})
