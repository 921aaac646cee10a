/*
 * Describes the two games as plain objects, so that code given a `ShopGame` need not ask which one
 * it has. Its grammar says how to read the game's pages, and the table names say where sets,
 * prices, runs and settings belong. After parsing, `ownColumns` turns a tile into the part of its
 * price row that depends on the game.
 */
import type { Json } from '@/lib/backend/database-types'
import {
  classifyGundamRarity,
  GUNDAM_PAGES,
  isParallelMarker,
  ONE_PIECE_PAGES,
  type PageGrammar,
} from './page-grammar'
import type { YuyuteiTile } from './page-parser'

/** What differs between the games whose prices come from the shop. */
export type ShopGame = {
  logPrefix: string
  pages: PageGrammar
  setsTable: 'op_yuyutei_sets' | 'gundam_yuyutei_sets'
  pricesTable: 'op_yuyutei_prices' | 'gundam_yuyutei_prices'
  runsTable: 'op_yuyutei_sync_runs' | 'gundam_yuyutei_sync_jobs'
  settingsTable: 'op_yuyutei_settings' | 'gundam_yuyutei_settings'
  historyTable?: 'op_yuyutei_price_history'
  /** The table of our own cards. Without one, no tile counts as unmatched. */
  catalogueTable?: 'dozad_cards'
  codeColumn: 'card_id' | 'card_code'
  /** Returns the columns of a price row that differ between the games. */
  ownColumns: (tile: YuyuteiTile) => {
    raw_payload: Json
    rarity_normalized?: string | null
    is_parallel?: boolean
  }
}

const payloadOf = (tile: YuyuteiTile) => ({
  name: tile.cardNameJp,
  price: tile.priceJpy,
  variant_index: tile.variantIndex,
  image_url: tile.imageUrl,
})

export const ONE_PIECE_SHOP: ShopGame = {
  logPrefix: '[yuyutei]',
  pages: ONE_PIECE_PAGES,
  setsTable: 'op_yuyutei_sets',
  pricesTable: 'op_yuyutei_prices',
  runsTable: 'op_yuyutei_sync_runs',
  settingsTable: 'op_yuyutei_settings',
  historyTable: 'op_yuyutei_price_history',
  catalogueTable: 'dozad_cards',
  codeColumn: 'card_id',
  // The One Piece grammar accepts a label just as it is written, so section and label are equal
  // here and storing the section loses nothing.
  ownColumns: (tile) => ({ raw_payload: { ...payloadOf(tile), rarity: tile.raritySection } }),
}

export const GUNDAM_SHOP: ShopGame = {
  logPrefix: '[gundam-yuyutei]',
  pages: GUNDAM_PAGES,
  setsTable: 'gundam_yuyutei_sets',
  pricesTable: 'gundam_yuyutei_prices',
  runsTable: 'gundam_yuyutei_sync_jobs',
  settingsTable: 'gundam_yuyutei_settings',
  codeColumn: 'card_code',
  ownColumns(tile) {
    // `classifyGundamRarity` drops the marker, so "R (パラレル)" becomes "R". This flag keeps what the
    // normalized rarity loses. A missing name counts as not parallel.
    const is_parallel = isParallelMarker(tile.cardNameJp) || isParallelMarker(tile.rarityRaw)
    return {
      rarity_normalized: classifyGundamRarity(tile.rarityRaw),
      is_parallel,
      raw_payload: {
        ...payloadOf(tile),
        rarity_raw: tile.rarityRaw,
        rarity_section: tile.raritySection,
        is_parallel,
      },
    }
  },
}
