import { readCardCode } from '@/lib/catalogue/cards/card-code'

/**
 * A price tile of the shop Yuyu-tei. It stands for one print of a card, identified by its rarity section and
 * its index in that section.
 */
export type YuyuteiTile = {
  card_name_jp: string | null
  price_jpy: number | null
  rarity_section: string
  yuyutei_variant_index: number
}

/** Cleans up a typed or pasted card code: "op01 016_sr" becomes OP01-016_SR. */
export function cleanCardCode(code: string): string {
  const [printed, ...suffix] = code
    .toUpperCase()
    .replace(/\s*-\s*/g, '-')
    .split('_')
  return [readCardCode(printed) ?? printed, ...suffix].join('_').replace(/\s+/g, '')
}

export function findTile<Tile extends YuyuteiTile>(
  tiles: readonly Tile[],
  section: string,
  index: number,
): Tile | undefined {
  return tiles.find(
    (tile) =>
      tile.rarity_section.toUpperCase() === section.toUpperCase() && tile.yuyutei_variant_index === index,
  )
}

/**
 * Finds the tile of a variant key, which consists of a section and an index: `SR|1`. A section alone is
 * ambiguous, so it finds nothing.
 */
export function findTileByKey<Tile extends YuyuteiTile>(
  tiles: readonly Tile[],
  variantKey: string,
): Tile | undefined {
  const [section = '', index] = variantKey.split('|')
  return findTile(tiles, section, Number(index))
}
