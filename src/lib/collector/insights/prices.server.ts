/*
 * Loads Pokémon card prices for the grading insights and audits how much usable data there is. A
 * scope is resolved to a date window, then to the expansions released in it and the ids of their
 * cards. The prices of those cards are read page by page and reduced at once to the best raw and
 * PSA 10 price per print, so the full table is never held in memory. The audit combines these maps
 * with row counts made by the database.
 */
import { readAll, readAllByIds } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { groupBy } from '@/lib/base/group-by'
import { inChunks } from '@/lib/base/in-chunks'
import { DAY } from '@/lib/base/time-units'
import { ORDINARY_COPY } from '@/lib/catalogue/cards/external-price'
import {
  type BestPriceMaps,
  countCards,
  emptyPriceMaps,
  keepBestPsa10,
  keepBestRaw,
  type PriceRow,
} from './best-prices'
import { resolveScopeWindow } from './scope-window'
import { fetchSettings } from './settings.server'
import type { Scope } from './upside-settings'

/**
 * Must not exceed the row limit of the database API. A page that comes back shorter than this is
 * taken for the last one, so a lower limit would end the reading after the first page.
 */
const ROWS_PER_READ = 1000
const CARDS_PER_READ = 300

/**
 * With head and an exact count, the request returns only the number of rows and no data.
 */
const selectPrices = (options?: { count: 'exact'; head: true }) =>
  supabaseAdmin
    .from('pokemon_scrydex_prices')
    .select('id, scrydex_card_id, price_type, variant, condition, market_price, last_synced_at', options)

type Prices = ReturnType<typeof selectPrices>
type TypedPrice = PriceRow & { price_type: string }

/**
 * Without wildcards, ilike compares the whole text and ignores case. The filters below build on
 * each other: psa10 narrows psa, which narrows graded.
 */
const raw = (prices: Prices) => prices.gt('market_price', 0).ilike('price_type', 'raw')
const graded = (prices: Prices) => prices.gt('market_price', 0).ilike('price_type', 'graded')
const psa = (prices: Prices) => graded(prices).ilike('company', 'PSA')
const psa10 = (prices: Prices) => psa(prices).eq('grade', '10')

/**
 * Selects raw and PSA 10 prices in one query. To find PSA 10 rows alone, the database would scan the whole
 * table for each page.
 */
const rawOrPsa10 = (prices: Prices) =>
  prices
    .gt('market_price', 0)
    .match(ORDINARY_COPY)
    .or('price_type.ilike.raw,and(price_type.ilike.graded,company.ilike.PSA,grade.eq.10)')

/** Returns the ids of the cards in scope. If `ids` is undefined, every card is in scope. */
export async function loadScopedCardIds(scope: Scope, now: number) {
  // A window with an open end means no limit by date, so the ids stay undefined. That differs from
  // an empty list, which means that no card is in scope. The counts of 0 then mean "not counted".
  const { from, to } = resolveScopeWindow(scope, now)
  const window = { from, to }
  if (!from || !to) return { ids: undefined, setCount: 0, cardCount: 0, window }

  const expansions = await readAll(() =>
    supabaseAdmin
      .from('pokemon_scrydex_expansions')
      .select('expansion_id')
      .gte('release_date', from)
      .lte('release_date', to)
      .order('expansion_id'),
  )
  const cards = await readAllByIds(
    expansions.map(({ expansion_id }) => expansion_id),
    (ids) =>
      supabaseAdmin
        .from('pokemon_scrydex_cards')
        .select('scrydex_id')
        .in('expansion_id', ids)
        .order('scrydex_id'),
  )
  const ids = cards.map(({ scrydex_id }) => scrydex_id)
  return { ids, setCount: expansions.length, cardCount: ids.length, window }
}

export async function loadBestPriceMaps(allowedIds?: readonly string[]): Promise<BestPriceMaps> {
  const maps = emptyPriceMaps()
  async function add(select: () => Prices) {
    // The rows of one card may be spread over several pages. That does no harm, because the maps
    // keep the best price so far and compare each new row with it.
    for await (const rows of readPages(() => rawOrPsa10(select()))) {
      // The query matches price types in any case, so they are lowercased here; otherwise rows
      // typed "Raw" would be grouped under a key that is never read.
      const byType = groupBy(rows, ({ price_type }) => price_type.toLowerCase())
      keepBestRaw(maps, byType.get('raw') ?? [])
      keepBestPsa10(maps, byType.get('graded') ?? [])
    }
  }

  // Only undefined reads the whole table. An empty list is truthy and yields no chunks, so the
  // maps stay empty.
  if (!allowedIds) await add(selectPrices)
  for (const ids of inChunks(allowedIds ?? [], CARDS_PER_READ)) {
    // The ids are part of the request itself, so they are sent in groups to keep each request
    // short.
    await add(() => selectPrices().in('scrydex_card_id', ids))
  }
  return maps
}

/** Keyset pagination: with offsets, every page would scan all rows before it. */
async function* readPages(select: () => Prices): AsyncGenerator<TypedPrice[]> {
  // Holds the id of the row that fills a page, or undefined if the page isn't full, which ends the
  // loop. With exactly 1,000 rows, a second, empty page is read before it stops. The order by id
  // is essential, as each page starts after the last id seen.
  let lastId: string | undefined
  do {
    // Selects only dollar prices, since all prices are later converted with the dollar rate.
    const page = select().ilike('currency', 'USD').order('id').limit(ROWS_PER_READ)
    const { data } = await (lastId ? page.gt('id', lastId) : page).throwOnError()
    yield data as TypedPrice[]
    lastId = data[ROWS_PER_READ - 1]?.id
  } while (lastId)
}

async function countRows(narrow: (prices: Prices) => Prices): Promise<number> {
  const { count } = await narrow(selectPrices({ count: 'exact', head: true })).throwOnError()
  return count ?? 0
}

/**
 * Returns row counts for the whole table, and card counts only for the cards that a new snapshot would use.
 */
export async function auditGradingData(now: number) {
  const { scope, stale_threshold_days } = await fetchSettings()
  // Rows that were never synced have no date to compare, so they don't count as fresh.
  const staleBefore = new Date(now - stale_threshold_days * DAY).toISOString()
  // These counts cover any currency and kind of copy, unlike the maps below, so psa10_rows can
  // exceed what the maps were built from.
  const [total_rows, raw_rows, graded_rows, psa_rows, psa10_rows, fresh_psa10_rows] = await Promise.all([
    countRows((prices) => prices),
    countRows(raw),
    countRows(graded),
    countRows(psa),
    countRows(psa10),
    countRows((prices) => psa10(prices).gte('last_synced_at', staleBefore)),
  ])
  const scoped = await loadScopedCardIds(scope, now)
  const maps = await loadBestPriceMaps(scoped.ids)
  const cards = countCards(maps)
  return {
    total_rows,
    raw_rows,
    graded_rows,
    psa_rows,
    psa10_rows,
    fresh_psa10_rows,
    stale_days: stale_threshold_days,
    scope,
    scope_window: scoped.window,
    scope_set_count: scoped.setCount,
    scope_card_count: scoped.cardCount,
    unique_raw_cards: maps.rawMap.size,
    unique_psa10_cards: maps.psa10Map.size,
    unique_both_cards: cards.both,
    raw_only_cards: cards.rawOnly,
    psa10_only_cards: cards.psa10Only,
  }
}
