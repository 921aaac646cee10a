import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { DAY } from '@/lib/base/time-units'
import type { PricePoint } from '@/lib/catalogue/price-pages/price-trend'
import { variantKey, variantKeyOf } from '@/lib/discovery/price-alerts/alert-rule'
import {
  type Catalogue,
  type CatalogueCard,
  gradeLiquidity,
  type Liquidity,
  type PriceTile,
} from './variant-market'

// Reads market data of One Piece cards that members own or watch: one request for each kind of data, for any
// number of cards. A failed read of prices throws, since a collection must never seem to be worth nothing.

type HistoryRow = {
  card_code: string
  rarity_section: string
  variant_index: number
  points: [string, number][]
}
type LiquidityRow = { code: string; listings: number; sales: number }

export async function readCatalogue(codes: string[]): Promise<Catalogue> {
  if (codes.length === 0) return { cards: new Map(), tiles: new Map() }
  const { data } = await supabaseAdmin.rpc('one_piece_cards_and_tiles', { _codes: codes }).throwOnError()
  const { cards, tiles } = data as { cards: CatalogueCard[]; tiles: PriceTile[] }
  return {
    cards: new Map(cards.map((card) => [card.code, card])),
    tiles: new Map(
      tiles.map((tile) => [variantKey(tile.card_id, tile.rarity_section, tile.yuyutei_variant_index), tile]),
    ),
  }
}

/** Returns the price changes of these cards by variant key, sorted oldest first. */
export async function readHistories(codes: string[]): Promise<Map<string, PricePoint[]>> {
  if (codes.length === 0) return new Map()
  const { data } = await supabaseAdmin.rpc('one_piece_histories', { _codes: codes }).throwOnError()
  return new Map(
    (data as HistoryRow[]).map((variant) => [
      variantKeyOf(variant),
      variant.points.map(([captured_at, price_yen]) => ({ captured_at, price_yen })),
    ]),
  )
}

/**
 * Returns how liquid each card's market is, by card code. Never throws, since prices are useful without it.
 */
export async function readLiquidity(codes: string[], now: number): Promise<Map<string, Liquidity>> {
  if (codes.length === 0) return new Map()
  const { data, error } = await supabaseAdmin.rpc('one_piece_liquidity', {
    _codes: codes,
    _sold_since: new Date(now - 30 * DAY).toISOString(),
  })
  if (error) console.error('[portfolio] liquidity lookup failed', error)
  const counts = (data ?? []) as LiquidityRow[]
  return new Map(counts.map(({ code, listings, sales }) => [code, gradeLiquidity(listings, sales)]))
}
