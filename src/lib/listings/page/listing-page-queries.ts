import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { isUuid } from '@/lib/base/is-uuid'
import { logQueryError } from '@/lib/base/log-query-error'
import { MINUTE } from '@/lib/base/time-units'
import { LIVE_STATUSES, mapListingRowToCard } from '@/lib/listings/listing-card-data'
import { LISTING_COLUMNS } from '@/lib/listings/listing-columns'
import { withPaidPrices } from '@/lib/listings/paid-prices'

/** A listing as its own page shows it, with the photos in order and the seller. */
export type ListingRecord = NonNullable<Awaited<ReturnType<typeof fetchListing>>>

/** A listing for its page; `null` if it is gone or hidden from this viewer. */
export const listingQuery = (id: string) =>
  queryOptions({
    queryKey: ['listing', id],
    queryFn: () => fetchListing(id),
    // A hidden listing may become visible when the user signs in or staff approve it. A sold listing is shown
    // beside its sale, which is refetched on every visit, and a cached listing could contradict that sale.
    staleTime: ({ state }) => (state.data && state.data.status !== 'sold' ? MINUTE : 0),
  })

async function fetchListing(id: string) {
  try {
    const { data } = await supabase
      .from('listings')
      .select(
        `${LISTING_COLUMNS}, listing_images(id, image_url, display_order, role),
        profiles!listings_seller_id_fkey(id, display_name, username, avatar_url, location, verified, seller_tier)`,
      )
      .eq('id', id)
      .order('display_order', { referencedTable: 'listing_images' })
      .maybeSingle()
      .throwOnError()
    return data && (await withPaidPrices([data]))[0]!
  } catch (error) {
    logQueryError('listing-detail', 'listing_with_seller', error, { id })
    throw error
  }
}

/** Reads the listing for its page and for the page's head. Returns `undefined` if the read failed. */
export async function loadListing(
  queryClient: QueryClient,
  id: string,
): Promise<ListingRecord | null | undefined> {
  if (!isUuid(id)) return null
  const query = listingQuery(id)
  const cached = queryClient.getQueryData(query.queryKey)
  if (cached) return cached
  const [listing] = await Promise.all([
    queryClient.fetchQuery(query).catch(() => undefined),
    queryClient.prefetchQuery(savesCountQuery(id)),
  ])
  if (!listing && typeof window === 'undefined') {
    // Removes the failed query, so that the browser retries it.
    if (listing === undefined) queryClient.removeQueries(query)
    // Removes the count as well: the server reads as a visitor, who can't see the saves of a hidden listing,
    // but its seller can.
    queryClient.removeQueries(savesCountQuery(id))
  }
  return listing
}

export const savesCountQuery = (id: string) =>
  queryOptions({
    queryKey: ['saves-count', id],
    queryFn: () => fetchTotals(id),
    select: ({ saves }) => saves,
  })

export const interestCountQuery = (id: string) =>
  queryOptions({
    queryKey: ['listing-interest-count', id],
    queryFn: () => fetchTotals(id),
    select: ({ interested }) => interested,
  })

async function fetchTotals(id: string) {
  const { data } = await supabase
    .from('listing_totals')
    .select('saves, interested')
    .eq('listing_id', id)
    .maybeSingle()
    .throwOnError()
  return { saves: data?.saves ?? 0, interested: data?.interested ?? 0 }
}

const TILE_COLUMNS = `id, title, price, game, condition, category, language, grading_company, grade, status,
  thumbnail_url, listing_images(image_url, display_order),
  profiles!listings_seller_id_fkey(verified, seller_tier)` as const
const TILE_COUNT = 6

export const similarListingsQuery = ({ id, category, game }: ListingRecord) =>
  queryOptions({
    queryKey: ['similar', id, category, game],
    queryFn: async () => {
      const { data } = await supabase
        .from('listings')
        .select(TILE_COLUMNS)
        .in('status', LIVE_STATUSES)
        .eq('category', category)
        .eq('game', game)
        .neq('id', id)
        .order('listed_at', { ascending: false })
        .order('id', { ascending: false })
        .limit(TILE_COUNT)
        .throwOnError()
      return data.map((row) => mapListingRowToCard(row))
    },
  })

/** Past sales of the same card or box or, if the listing names neither, of the same game and category. */
export const pastSalesQuery = ({ id, category, game, ...listing }: ListingRecord) => {
  const { picked_card, set_name, card_number, card_id } = listing
  const named = picked_card || set_name || card_number ? card_id : null
  return queryOptions({
    queryKey: ['past-sales', id, category, game, named],
    queryFn: async () => {
      let sold = supabase
        .from('listings')
        .select(`${TILE_COLUMNS}, sold_at, show_sold_price`)
        .eq('status', 'sold')
        .eq('category', category)
        .eq('game', game)
        .neq('id', id)
      if (named) sold = sold.eq('card_id', named)
      const { data } = await sold
        .order('sold_at', { ascending: false, nullsFirst: false })
        .limit(TILE_COUNT)
        .throwOnError()
      return (await withPaidPrices(data)).map((row) => mapListingRowToCard(row))
    },
  })
}

/**
 * The price floor and ceiling, and why repricing was paused; `null` for everyone but the seller and staff.
 */
export const priceLimitsQuery = (listingId: string) =>
  queryOptions({
    queryKey: ['listing', listingId, 'price-limits'],
    queryFn: async () => {
      const { data } = await supabase
        .from('listing_price_limits')
        .select('market_link_min_floor, market_link_max_ceiling, auto_pricing_pause_reason')
        .eq('listing_id', listingId)
        .maybeSingle()
        .throwOnError()
      return data
    },
  })

/** The latest steps of a listing's automatic repricing; only its seller and staff may read them. */
export const priceHistoryQuery = (listingId: string) =>
  queryOptions({
    queryKey: ['listing-price-history', listingId],
    queryFn: async () => {
      const { data } = await supabase
        .from('listing_price_history')
        .select(
          'id, old_price_php, new_price_php, old_reference_php, new_reference_php, pricing_percentage, reason, created_at',
        )
        .eq('listing_id', listingId)
        .order('created_at', { ascending: false })
        .limit(20)
        .throwOnError()
      return data
    },
  })

/** Counts a view in the background. Errors are ignored, because nothing depends on it. */
export function countListingView(id: string): void {
  supabase.rpc('increment_listing_views', { _listing_id: id }).then(
    () => {},
    () => {},
  )
}
