/*
 * Measures how complete the Riftbound data is: stored coverage per expansion, the likely cost of a
 * full import, and the cards of an expansion that lack a usable price. The last of these joins
 * cards and prices in memory, then derives a status from the number of cards on each side.
 */
import { readAll, readAllByIds } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { groupBy } from '@/lib/base/group-by'
import { RIFTBOUND } from '@/lib/riftbound-scrydex.server'
import { asRecord, asRecords } from '../../lenient-readers'
import { listExpansions } from '../catalogue.server'
import { countRows } from '../status.server'
import { RIFTBOUND_PAGE_SIZE } from './riftbound-import.server'

/**
 * Expansions may share a name, so the id settles their order.
 */
export const readRiftboundCoverage = () =>
  readAll(() =>
    supabaseAdmin
      .from('riftbound_scrydex_coverage')
      .select('*')
      .order('expansion_name')
      .order('expansion_id'),
  )

/** Estimates the cost of importing the catalogue, all cards and all prices, at one credit per request. */
export async function estimateFullSync() {
  const [expansions, syncedCards, priceRows] = await Promise.all([
    listExpansions(RIFTBOUND),
    countRows(RIFTBOUND, 'cards'),
    countRows(RIFTBOUND, 'prices'),
  ])
  // An expansion without either total adds 0, which makes the estimate too low rather than making
  // it fail.
  const totalExpectedCards = expansions.reduce(
    (sum, { total, printed_total }) => sum + (total ?? printed_total ?? 0),
    0,
  )
  // Every expansion takes at least one request, however small it is. Three expansions with 300
  // cards in total need max(3, ceil(300 / 250)) = 3 pages, and so 1 + 2 * 3 = 7 credits: one for
  // the catalogue, three for cards and three for prices.
  const pages = Math.max(expansions.length, Math.ceil(totalExpectedCards / RIFTBOUND_PAGE_SIZE))
  return {
    totalExpansions: expansions.length,
    totalExpectedCards,
    syncedCards,
    missingCards: Math.max(0, totalExpectedCards - syncedCards),
    cardsWithPrices: priceRows,
    estimatedExpansionRequests: 1,
    estimatedCardSyncRequests: pages,
    estimatedCurrentPriceRequests: pages,
    priceHistoryRequests: 0,
    visionRequests: 0,
    estimatedCredits: 1 + 2 * pages,
  }
}

/** Lists an expansion's cards without a price above zero, with details that may explain why. */
export async function findUnpricedCards(expansionId: string) {
  const stored = await readAll(() =>
    supabaseAdmin
      .from('riftbound_scrydex_cards')
      .select('scrydex_id, name, number, printed_number, rarity, domain, type, variants, last_synced_at')
      .eq('expansion_id', expansionId)
      .order('expansion_sort_order', { nullsFirst: false })
      .order('scrydex_id'),
  )
  const prices = await readAllByIds(
    stored.map((card) => card.scrydex_id),
    (ids) =>
      supabaseAdmin
        .from('riftbound_scrydex_prices')
        .select('scrydex_card_id, market_usd, low_usd')
        .in('scrydex_card_id', ids)
        .order('id'),
  )
  const pricesByCard = groupBy(prices, (price) => price.scrydex_card_id)

  const cards = stored.flatMap(({ variants: listed, ...card }) => {
    const rows = pricesByCard.get(card.scrydex_id) ?? []
    // Missing amounts count as 0. One positive amount in any row is enough to drop the card from
    // the list, and a card without rows has no amounts and stays in it.
    const amounts = rows.flatMap((row) => [row.market_usd ?? 0, row.low_usd ?? 0])
    if (amounts.some((amount) => amount > 0)) return []
    // The column may hold something other than a list, which counts as no variants. `every` is
    // true for an empty list, so the flags below check the length first; otherwise a card without
    // variants would seem to have variants with empty prices.
    const variants = Array.isArray(listed) ? listed : []
    return {
      ...card,
      variant_count: variants.length,
      variants_exist: variants.length > 0,
      variants_have_empty_prices:
        variants.length > 0 && variants.every((variant) => asRecords(asRecord(variant).prices).length === 0),
      prices_exist_but_null_or_zero: rows.length > 0 && amounts.every((amount) => amount === 0),
      price_row_count: rows.length,
    }
  })
  const pricedCards = stored.length - cards.length
  const status = priceStatus(pricedCards, cards.length)
  return { expansionId, totalCards: stored.length, pricedCards, missingCount: cards.length, status, cards }
}

type PriceStatus = 'market_data_ready' | 'prices_partial' | 'price_unavailable'

function priceStatus(priced: number, unpriced: number): PriceStatus {
  // This test comes first so that an expansion without stored cards (0 and 0) is unavailable, not
  // ready. With 6 priced and 4 unpriced cards, the status is `prices_partial`.
  if (priced === 0) return 'price_unavailable'
  return unpriced === 0 ? 'market_data_ready' : 'prices_partial'
}
