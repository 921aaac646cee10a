/*
 * Works out what a parsed page changes in the stored tiles, without touching the database itself.
 * `toTileRow` splits a tile into its place and its content, then `compareTiles` pairs stored and
 * parsed tiles by place and compares their content. `findRefusal` has to be asked first, since a
 * stored tile that is missing from the page ends up in `staleIds`.
 */
import type { ShopGame } from './games'
import type { YuyuteiTile } from './page-parser'

/**
 * A tile's position on its page. The next sync recognises the tile by this, even if its content has changed.
 */
type Place = { code: string; rarity_section: string; yuyutei_variant_index: number }

export type TileRow = ReturnType<typeof toTileRow>
/**
 * The content is partial, since some columns depend on the game. A missing one compares as null.
 */
export type StoredTile = Place & { id: string } & Partial<TileRow['content']>
export type TileChanges = ReturnType<typeof compareTiles>

/**
 * Only a difference in one of these columns leads to an update. A new content column has to be
 * added here, or its changes alone will not be stored.
 */
const COMPARED_COLUMNS = [
  'price_jpy',
  'stock_text',
  'card_name_jp',
  'sync_status',
  'yuyutei_image_url',
  'yuyutei_product_url',
  'yuyutei_tile_fingerprint',
  'rarity_normalized',
  'is_parallel',
] as const

export function toTileRow(game: ShopGame, tile: YuyuteiTile, isMatched: boolean) {
  // Applies only to tiles with a price. Without one, even a matched tile becomes `missing_price`.
  const status = isMatched ? 'matched' : 'unmatched'
  return {
    code: tile.cardCode,
    rarity_section: tile.raritySection,
    yuyutei_variant_index: tile.variantIndex,
    content: {
      price_jpy: tile.priceJpy,
      stock_text: tile.stockText,
      card_name_jp: tile.cardNameJp,
      sync_status: tile.priceJpy === null ? 'missing_price' : status,
      yuyutei_image_url: tile.imageUrl,
      yuyutei_product_url: tile.productUrl,
      yuyutei_tile_fingerprint: tile.tileFingerprint,
      ...game.ownColumns(tile),
    },
  }
}

/**
 * `writeTiles` uses the same three parts, plus the page's URL, as its conflict target, so the two
 * must change together.
 */
const keyOf = (place: Place) => `${place.code}|${place.rarity_section}|${place.yuyutei_variant_index}`

/** Returns the changes that turn the stored tiles of a page into the parsed ones. */
export function compareTiles(stored: readonly StoredTile[], parsed: readonly TileRow[]) {
  const unseen = new Map(stored.map((tile) => [keyOf(tile), tile]))
  const added: TileRow[] = []
  const changed: (TileRow & { id: string })[] = []
  for (const row of parsed) {
    const old = unseen.get(keyOf(row))
    // Whatever is left in the map after the loop was not on the page and is stale.
    unseen.delete(keyOf(row))
    if (!old) added.push(row)
    else if (COMPARED_COLUMNS.some((column) => (old[column] ?? null) !== (row.content[column] ?? null))) {
      // Carries the stored id along, so that `writeTiles` updates this row in place.
      changed.push({ ...row, id: old.id })
    }
  }
  return {
    added,
    changed,
    unchanged: parsed.length - added.length - changed.length,
    staleIds: [...unseen.values()].map((tile) => tile.id),
  }
}

const SUSPECT_PARTIAL_RATIO = 0.5
const SUSPECT_PARTIAL_MIN_BASELINE = 10

export type SyncFailure = { status: 'error' | 'partial_failure'; message: string }

/**
 * Returns an error if a page has no rows, or suspiciously few compared with the last success (`baseline`).
 */
export function findRefusal(rows: number, baseline: number): SyncFailure | null {
  if (rows === 0) {
    const preserved = baseline > 0 ? `; last-known-good (${baseline} rows) preserved` : ''
    return { status: 'error', message: `Parse returned 0 tiles${preserved}` }
  }
  // With a baseline of 40, 19 rows are refused and 20 pass. With a baseline below 10, a single row
  // is enough.
  if (baseline >= SUSPECT_PARTIAL_MIN_BASELINE && rows < baseline * SUSPECT_PARTIAL_RATIO) {
    return {
      status: 'partial_failure',
      message: `Suspect partial fetch: parsed ${rows} rows vs last-known-good ${baseline}; previous public data preserved`,
    }
  }
  return null
}
