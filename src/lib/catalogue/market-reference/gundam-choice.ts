import { type PriceChoice, withoutPrice } from './market-reference'
import { findTileByKey, type YuyuteiTile } from './yuyutei-tiles'

export type GundamTile = YuyuteiTile & { is_parallel: boolean; rarity_normalized: string | null }

/** `tiles` are sorted by variant index. */
export function chooseGundamPrice(
  code: string,
  tiles: readonly GundamTile[],
  variantKey: string | null,
): PriceChoice {
  const priced = tiles.filter((tile) => (tile.price_jpy ?? 0) > 0)
  const tile = variantKey ? findTileByKey(priced, variantKey) : findBaseTile(priced)
  if (!tile) return withoutPrice((priced[0] ?? tiles[0])?.card_name_jp ?? null, code)

  const rarity = tile.rarity_normalized || tile.rarity_section || 'Normal'
  return {
    card_name: tile.card_name_jp,
    card_code: code,
    source_currency: 'JPY',
    source_amount: tile.price_jpy,
    variant: tile.is_parallel ? `${rarity} · Parallel` : rarity,
    condition: 'NM',
    type: 'market',
  }
}

/**
 * Returns the plain print. If several sections have one, returns nothing: their prices can differ widely, and
 * a wrong price is worse than none.
 */
function findBaseTile(tiles: readonly GundamTile[]): GundamTile | undefined {
  const plain = tiles.filter((tile) => !tile.is_parallel)
  const sections = new Set(plain.map((tile) => tile.rarity_section.toUpperCase()))
  return sections.size === 1 ? plain[0] : undefined
}
