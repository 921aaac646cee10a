import { type PriceChoice, withoutPrice } from './market-reference'
import { cleanCardCode, findTile, findTileByKey, type YuyuteiTile } from './yuyutei-tiles'

export type OnePieceCode = {
  /** The whole requested code, cleaned up. */
  code: string
  baseCode: string
  section: string | null
  index: number | null
}

/**
 * Parses a code that may end with a variant: OP01-001_SR, OP01-001_P-SR_2. Other suffixes belong to the code.
 */
export function parseOnePieceCode(cardId: string): OnePieceCode {
  const code = cleanCardCode(cardId)
  const match = /^([A-Z]{1,5}\d{0,3}-\d{1,4})(?:_([A-Z]+(?:-[A-Z]+)*)(?:_(\d+))?)?$/.exec(code)
  const [, baseCode = code, section = null, index] = match ?? []
  return { code, baseCode, section, index: index ? Number(index) : null }
}

const PARALLEL = 'P-'
const isParallel = (section: string) => section.toUpperCase().startsWith(PARALLEL)

/** `tiles` are sorted by variant index. */
export function chooseOnePiecePrice(
  wanted: OnePieceCode,
  card: { name: string; rarity: string | null } | null,
  tiles: readonly YuyuteiTile[],
  variantKey: string | null,
): PriceChoice {
  const priced = tiles.filter((tile) => (tile.price_jpy ?? 0) > 0)
  const tile = variantKey
    ? findTileByKey(priced, variantKey)
    : wanted.section
      ? findSuffixTile(priced, wanted.section, wanted.index)
      : findBaseTile(priced, card?.rarity)
  const name = card?.name ?? (tile ?? priced[0] ?? tiles[0])?.card_name_jp ?? null
  if (!tile) return withoutPrice(name, wanted.code)

  return {
    card_name: name,
    card_code: wanted.code,
    source_currency: 'JPY',
    source_amount: tile.price_jpy,
    variant: tile.rarity_section,
    condition: 'NM',
    type: 'market',
  }
}

/**
 * Finds the tile that a code's suffix refers to. Without an index (_SR), that is the first parallel print or,
 * if there is none, the plain one. With an index (_SEC_2), the section as written takes precedence.
 */
function findSuffixTile(tiles: readonly YuyuteiTile[], section: string, index: number | null) {
  const parallel = isParallel(section) ? section : PARALLEL + section
  const plain = isParallel(section) ? section.slice(PARALLEL.length) : section
  const sections = index !== null && !isParallel(section) ? [plain, parallel] : [parallel, plain]
  return findTile(tiles, sections[0]!, index ?? 1) ?? findTile(tiles, sections[1]!, index ?? 1)
}

/**
 * Returns the plain print in the card's rarity. If the rarity is unknown, returns a plain print only if all
 * plain prints are in the same section.
 */
export function findBaseTile<Tile extends Pick<YuyuteiTile, 'rarity_section'>>(
  tiles: readonly Tile[],
  rarity: string | null | undefined,
): Tile | undefined {
  const plain = tiles.filter((tile) => !/^(P-|SP$|TR$)/i.test(tile.rarity_section))
  if (rarity) return plain.find((tile) => tile.rarity_section.toUpperCase() === rarity.toUpperCase())
  return new Set(plain.map((tile) => tile.rarity_section)).size === 1 ? plain[0] : undefined
}
