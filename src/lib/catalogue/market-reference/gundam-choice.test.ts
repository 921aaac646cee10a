import { expect, test } from 'vitest'
import { chooseGundamPrice, type GundamTile } from './gundam-choice'

const tile = (rarity_section: string, index: number, price_jpy: number | null, fields = {}): GundamTile => ({
  card_name_jp: 'ガンダム',
  rarity_section,
  rarity_normalized: rarity_section,
  yuyutei_variant_index: index,
  price_jpy,
  is_parallel: false,
  ...fields,
})

const plainAndParallel = [tile('LR', 1, 480), tile('LR+', 1, 3980, { is_parallel: true }), tile('LR', 2, 700)]
const twoPlainSections = [tile('C', 1, 30), tile('R', 1, 300), tile('R', 2, 450)]

test.each([
  ['the plain print', plainAndParallel, null, 'LR', 480],
  ['a wanted parallel', plainAndParallel, 'lr+|1', 'LR+ · Parallel', 3980],
  ['a wanted index', twoPlainSections, 'R|2|x', 'R', 450],
  ['nothing where plain prints stand in two sections', twoPlainSections, null, null, null],
  ['nothing for a section without an index', twoPlainSections, 'R', null, null],
  [
    'nothing where only parallels have a price',
    [tile('LR', 1, null), ...plainAndParallel.slice(1, 2)],
    null,
    null,
    null,
  ],
  ['nothing without a price', [tile('LR', 1, 0)], null, null, null],
])('chooses %s', (_, tiles, variantKey, variant, source_amount) => {
  expect(chooseGundamPrice('GD01-001', tiles, variantKey)).toMatchObject({
    card_name: 'ガンダム',
    card_code: 'GD01-001',
    variant,
    source_amount,
  })
})
