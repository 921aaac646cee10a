/*
 * Checks how `listPrints` matches one card with the shop's tiles: which tile becomes the card's
 * own, and how the others are named.
 */
import { expect, test } from 'vitest'
import { listPrints } from './one-piece-cards'

const moria = {
  code: 'OP09-093',
  name: 'Gecko Moria',
  set_code: 'OP-09',
  rarity: 'SR',
  image_url: 'card.png',
  holvane_image_url: null,
}
/**
 * Each price is 100 plus the tile's place in the arguments, so the price in a result shows which
 * tile it came from.
 */
const tilesOf = (...prints: [section: string, index: number][]) =>
  prints.map(([rarity_section, yuyutei_variant_index], place) => ({
    card_id: 'OP09-093',
    rarity_section,
    yuyutei_variant_index,
    price_jpy: 100 + place,
    yuyutei_image_url: null,
  }))
const rowsOf = (...prints: Parameters<typeof tilesOf>) =>
  listPrints(moria, tilesOf(...prints)).map(
    ({ code, rarity, variantKey, preview_jpy }) => `${code}: ${rarity}, ${variantKey}, ${preview_jpy}`,
  )

// SR|2 and P-SR|2 both get the code OP09-093_SR_2, so only their keys tell them apart.
test('the card comes first, then its other prints with their own keys', () => {
  expect(rowsOf(['SR', 1], ['P-SR', 1], ['SR', 2], ['P-SR', 2])).toEqual([
    'OP09-093: SR, SR|1, 100',
    'OP09-093_SR: SR · Parallel, P-SR|1, 101',
    'OP09-093_SR_2: SR #2, SR|2, 102',
    'OP09-093_SR_2: SR · Parallel #2, P-SR|2, 103',
  ])
})

test("a card has no price if none or several of the shop's entries could be its own", () => {
  expect(rowsOf(['P-SR', 1])[0]).toBe('OP09-093: SR, undefined, undefined')
  expect(rowsOf(['R', 1], ['UC', 1])[0]).toBe('OP09-093: SR, undefined, undefined')
  // R|1 is the only plain tile, so the SR card takes it although the rarities differ.
  expect(rowsOf(['R', 1], ['P-R', 1])).toEqual([
    'OP09-093: SR, R|1, 100',
    'OP09-093_R: R · Parallel, P-R|1, 101',
  ])
})
