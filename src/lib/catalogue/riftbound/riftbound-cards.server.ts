/*
 * Reads Riftbound cards with their prices from the database, either a whole set or a single card.
 * Both paths share one price query, let `pickPrimaryRiftboundPrice` choose the price to show, and
 * add the exchange rate from USD to PHP. In a set, cards are read first, since their ids select
 * the prices.
 */
import { readAll, readAllByIds, readCounted } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { groupBy } from '@/lib/base/group-by'
import { ORDINARY_COPY } from '@/lib/catalogue/cards/external-price'
import { readUsdPhpRate } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { RIFTBOUND_CARD_COLUMNS, toRiftboundCard } from './riftbound-card'
import { pickPrimaryRiftboundPrice } from './riftbound-price'

/**
 * Builds a new query on each call, to which callers add their own filter. The fixed order matters
 * beyond reading: rows that `pickPrimaryRiftboundPrice` ranks as equal keep their order, so the
 * first of them wins.
 */
const readPrices = () =>
  supabaseAdmin
    .from('riftbound_scrydex_prices')
    .select('scrydex_card_id, variant_name, condition, price_type, low_usd, market_usd, currency')
    .match(ORDINARY_COPY)
    .order('scrydex_card_id')
    .order('variant_name')
    .order('id')

/**
 * The result has the same two fields as the fallback for an unknown card in
 * `fetchRiftboundCardDetail`.
 */
async function readFx() {
  const { rate, source } = await readUsdPhpRate()
  return { rate, source }
}

export async function fetchRiftboundSetCards(expansionId: string, max: number) {
  const { rows, total } = await readCounted(
    () =>
      supabaseAdmin
        .from('riftbound_scrydex_cards')
        .select(RIFTBOUND_CARD_COLUMNS, { count: 'exact' })
        .eq('expansion_id', expansionId)
        .order('expansion_sort_order')
        .order('number')
        .order('scrydex_id'),
    { limit: max },
  )
  // Prices are read just for the cards within `max`, and must also be stored under this expansion.
  // The detail query below selects by card id alone.
  const prices = await readAllByIds(
    rows.map((card) => card.scrydex_id),
    (ids) => readPrices().in('scrydex_card_id', ids).eq('expansion_id', expansionId),
  )
  const pricesOf = groupBy(prices, (price) => price.scrydex_card_id)
  const cards = rows.map((card) => {
    // A card without price rows gets an empty list here, so its primary fields become null and
    // `has_prices` false. The same happens if none of its rows has a positive amount.
    const primary = pickPrimaryRiftboundPrice(pricesOf.get(card.scrydex_id) ?? [])
    return {
      ...toRiftboundCard(card),
      primary_market_usd: primary?.market_usd ?? null,
      primary_low_usd: primary?.low_usd ?? null,
      primary_variant: primary?.variant_name ?? null,
      primary_condition: primary?.condition ?? null,
      primary_price_type: primary?.price_type ?? null,
      has_prices: primary !== null,
    }
  })
  return { total, cards, fx: await readFx() }
}

export type RiftboundSetCard = Awaited<ReturnType<typeof fetchRiftboundSetCards>>['cards'][number]

export async function fetchRiftboundCardDetail(scrydexId: string) {
  const { data: card } = await supabaseAdmin
    .from('riftbound_scrydex_cards')
    .select(RIFTBOUND_CARD_COLUMNS)
    .eq('scrydex_id', scrydexId)
    .maybeSingle()
    .throwOnError()
  // An unknown id is a normal result, not an error: it returns the same keys, without reading
  // prices or the rate.
  if (!card) return { card: null, prices: [], primary: null, fx: { rate: null, source: null } }
  const prices = await readAll(() => readPrices().eq('scrydex_card_id', scrydexId), { limit: 200 })
  return {
    card: toRiftboundCard(card),
    prices,
    primary: pickPrimaryRiftboundPrice(prices),
    fx: await readFx(),
  }
}

export type RiftboundCardDetail = Awaited<ReturnType<typeof fetchRiftboundCardDetail>>
