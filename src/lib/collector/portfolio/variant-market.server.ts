import { holdsText } from '@/lib/backend/literal-search'
import { readAll, readAllByIds } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { groupBy } from '@/lib/base/group-by'
import { DAY } from '@/lib/base/time-units'
import { variantKey, variantKeyOf } from '@/lib/discovery/price-alerts/alert-rule'

// What the market says about the One Piece cards that somebody holds or watches. A failed read is logged and counts as
// empty: the list itself is still worth showing.

const HISTORY_POINTS = 20_000

/** The shop's tiles, by variant key. */
export async function readTiles(codes: string[]) {
  const tiles = await readAllByIds(codes, (some) =>
    supabaseAdmin
      .from('op_yuyutei_prices')
      .select('card_id, rarity_section, yuyutei_variant_index, price_jpy, yuyutei_image_url')
      .in('card_id', some)
      // Of two equal tiles the later stays in the map: the one that the price page shows.
      .order('source_url', { ascending: false })
      .order('id'),
  ).catch(logFailure('tiles'))
  return new Map(
    tiles.map((tile) => [variantKey(tile.card_id, tile.rarity_section, tile.yuyutei_variant_index), tile]),
  )
}

/** The newest points of these cards, by variant key and oldest first. */
export async function readHistories(codes: string[]) {
  const newestFirst = () =>
    supabaseAdmin
      .from('op_yuyutei_price_history')
      .select('card_code, rarity_section, variant_index, price_yen, captured_at')
      .in('card_code', codes)
      .order('captured_at', { ascending: false })
      .order('id', { ascending: false })
  const points =
    codes.length > 0 ? await readAll(newestFirst, { limit: HISTORY_POINTS }).catch(logFailure('history')) : []
  return groupBy(points.toReversed(), variantKeyOf)
}

export type Liquidity = {
  liquidity: 'high' | 'medium' | 'low'
  liquidityListings: number
  liquiditySales: number
}

export function gradeLiquidity(listings: number, sales: number): Liquidity {
  const score = listings + 2 * sales
  const liquidity = score >= 10 ? 'high' : score >= 3 ? 'medium' : 'low'
  return { liquidity, liquidityListings: listings, liquiditySales: sales }
}

/** How much is offered and sold here, by card code. */
export async function readLiquidity(codes: string[], now: number): Promise<Map<string, Liquidity>> {
  const grades = new Map<string, Liquidity>()
  for (const code of codes) {
    const [listings, sales] = await Promise.all([
      supabaseAdmin.rpc('card_listing_figures', { _game: 'one_piece', _card_code: code }).single(),
      supabaseAdmin
        .from('verified_sales')
        .select('id', { count: 'exact', head: true })
        // Only what a buyer has confirmed: a seller alone could record any number of sales.
        .match({ game: 'one_piece', buyer_confirmed: true, excluded_from_market: false })
        .or(holdsText('card_number', code))
        .gte('created_at', new Date(now - 30 * DAY).toISOString()),
    ])
    const failure = listings.error ?? sales.error
    if (failure) logFailure('liquidity')(failure)
    grades.set(code, gradeLiquidity(listings.data?.count ?? 0, sales.count ?? 0))
  }
  return grades
}

const logFailure = (what: string) => (error: unknown) => {
  console.error(`[portfolio] ${what} lookup failed`, error)
  return []
}
