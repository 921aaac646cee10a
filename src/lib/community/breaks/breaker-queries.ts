/*
 * Loads the parts of a breaker's page as separate queries, each cached under its own name and the
 * breaker's id, so that one part can be refreshed or fail without the others. The names matter
 * elsewhere: `refreshBreaks` invalidates the breaks and the totals, and staff actions report the
 * access row as outdated. The lists are cut to a fixed length by the database, after filtering and
 * sorting.
 */
import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { isUuid } from '@/lib/base/is-uuid'
import { mapListingRowToCard } from '@/lib/listings/listing-card-data'
import { LISTING_COLUMNS } from '@/lib/listings/listing-columns'
import { fetchBreakerAccess } from './break-queries'

const NEWEST_FIRST = { ascending: false }

/**
 * Follows the columns selected in `fetchProfile`, without the `null` for a missing profile.
 */
export type Breaker = NonNullable<Awaited<ReturnType<typeof fetchProfile>>>

export const breakerProfileQuery = (id: string) =>
  queryOptions({ queryKey: ['breaker-profile', id], queryFn: () => fetchProfile(id) })

async function fetchProfile(id: string) {
  // A malformed id gives `null` without a request. An unknown id gives `null` too, through
  // `maybeSingle`, so callers handle both cases alike.
  if (!isUuid(id)) return null
  const profiles = supabase
    .from('profiles')
    .select('id, username, display_name, avatar_url, bio, favorite_games')
  return (await profiles.eq('id', id).maybeSingle().throwOnError()).data
}

/**
 * Gives `null` for a member without an access row. The same row is also cached under other names,
 * so each of them has to be invalidated.
 */
export const breakerAccessQuery = (id: string) =>
  queryOptions({ queryKey: ['breaker-access-row', id], queryFn: () => fetchBreakerAccess(id) })

/** A breaker's totals, counted over all rows and not only those that the page lists. */
export const breakerTotalsQuery = (id: string) =>
  queryOptions({
    queryKey: ['breaker-totals', id],
    queryFn: async () => {
      // Both requests run at the same time, and if either fails, the whole query fails. `single`
      // also throws if the breaker has no row in `breaker_totals`, whereas an empty list of deal
      // counts is accepted.
      const [{ data: totals }, { data: deals }] = await Promise.all([
        supabase.from('breaker_totals').select('*').eq('breaker_id', id).single().throwOnError(),
        supabase.rpc('get_user_deal_counts', { _user_id: id }).throwOnError(),
      ])
      // Missing counts become 0, so that `earnedBadges` can compare and divide them. The names
      // match `BreakerRecord`, which then only lacks `verified`.
      return {
        followers: totals.followers ?? 0,
        successfulBreaks: totals.successful_breaks ?? 0,
        totalBreaks: totals.total_breaks ?? 0,
        verifiedSales: deals[0]?.sales_count ?? 0,
      }
    },
  })

export const breakerBreaksQuery = (id: string) =>
  queryOptions({
    queryKey: ['breaker-breaks', id],
    // Removed breaks are filtered out before the limit applies, so they don't take up any of the
    // 20 places.
    queryFn: async () => {
      const breaks = supabase.from('breaks').select('*').eq('breaker_id', id).neq('status', 'removed')
      return (await breaks.order('starts_at', NEWEST_FIRST).limit(20).throwOnError()).data
    },
  })

export const breakerListingsQuery = (id: string) =>
  queryOptions({
    queryKey: ['breaker-listings', id],
    // Only approved listings are read, and their rows are converted here, so the cache holds
    // finished cards.
    queryFn: async () => {
      const { data } = await supabase
        .from('listings')
        .select(`${LISTING_COLUMNS}, listing_images(image_url, thumbnail_url, display_order)`)
        .eq('seller_id', id)
        .eq('status', 'approved')
        .order('created_at', NEWEST_FIRST)
        .limit(12)
        .throwOnError()
      return data.map((row) => mapListingRowToCard(row))
    },
  })

export const breakerAuctionsQuery = (id: string) =>
  queryOptions({
    queryKey: ['breaker-auctions', id],
    // The auctions that end soonest come first. The filter uses the saved status and not the
    // clock, so an auction whose time is up stays listed while it is still "active".
    queryFn: async () => {
      const open = supabase.from('auctions').select('*').eq('seller_id', id).eq('status', 'active')
      return (await open.order('ends_at').limit(8).throwOnError()).data
    },
  })

export const breakerRatingsQuery = (id: string) =>
  queryOptions({
    queryKey: ['breaker-ratings', id],
    queryFn: async () => {
      const ratings = supabase.from('ratings').select('id, stars, comment').eq('seller_id', id)
      return (await ratings.order('created_at', NEWEST_FIRST).limit(8).throwOnError()).data
    },
  })
