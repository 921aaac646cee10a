/*
 * Reads sets, prices and the dollar rate on the server. Both catalogues share these queries, since
 * the catalogue's name only selects the table. Prices are read for a whole list of cards at once
 * and grouped by card id, so looking up one card needs no further query.
 */
import { readAll, readAllByIds } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { groupBy } from '@/lib/base/group-by'
import { readUsdPhpRate } from '@/lib/catalogue/exchange-rates/exchange-rates.server'

/** The catalogues whose tables have the same columns. Each value is also the prefix of its tables' names. */
type Catalogue = 'lorcana' | 'op_en'

const SET_COLUMNS =
  'expansion_id, name, code, type, release_date, total, printed_total, language, language_code, logo'

/** Returns the sets that contain cards, newest first. */
export async function fetchPrintedSets(catalogue: Catalogue) {
  // The id decides between sets with the same release date, which keeps their order stable.
  const sets = await readAll(() =>
    supabaseAdmin
      .from(`${catalogue}_public_sets`)
      .select(`${SET_COLUMNS}, card_count, variant_count`)
      .order('release_date', { ascending: false, nullsFirst: false })
      .order('expansion_id'),
  )
  // The assertions only narrow the types; nothing is checked at runtime.
  return sets.map((set) => ({
    ...set,
    expansion_id: set.expansion_id!,
    card_count: set.card_count!,
    variant_count: set.variant_count!,
  }))
}

export type PrintedSetSummary = Awaited<ReturnType<typeof fetchPrintedSets>>[number]

export async function fetchPrintedSet(catalogue: Catalogue, expansionId: string) {
  // An unknown id gives null, while a failed query throws.
  const { data } = await supabaseAdmin
    .from(`${catalogue}_scrydex_expansions`)
    .select(SET_COLUMNS)
    .eq('expansion_id', expansionId)
    .maybeSingle()
    .throwOnError()
  return data
}

/** Loads the prices of these cards, and returns a lookup function. Lists need only raw prices. */
export async function fetchPrintingPrices(
  catalogue: Catalogue,
  cards: readonly { scrydex_id: string }[],
  kind: 'raw' | 'all' = 'raw',
) {
  const prices = await readAllByIds(
    cards.map((card) => card.scrydex_id),
    (ids) => {
      const read = supabaseAdmin
        .from(`${catalogue}_scrydex_prices`)
        .select(
          `scrydex_card_id, variant_name, condition, price_type, company, grade, is_perfect, is_signed, is_error,
          low_usd, market_usd, currency`,
        )
        .in('scrydex_card_id', ids)
      // Without wildcards, ilike matches the whole word in any letter case, as isRawPrice does.
      // The filter changes the builder in place, so its result needn't be assigned.
      if (kind === 'raw') read.ilike('price_type', 'raw')
      // Ordering by id last gives rows of the same card and variant a fixed order.
      return read.order('scrydex_card_id').order('variant_name').order('id')
    },
  )
  const byCard = groupBy(prices, (price) => price.scrydex_card_id)
  // A card without prices gets an empty list.
  return (card: { scrydex_id: string }) => byCard.get(card.scrydex_id) ?? []
}

export async function readDollarFx() {
  const { rate, source, synced_at } = await readUsdPhpRate()
  return { rate, source, synced_at }
}
