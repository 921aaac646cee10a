import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { DAY, MINUTE } from '@/lib/base/time-units'
import { fetchPublicSales } from '@/lib/discovery/market/public-sales'
import { findFastestRising } from '@/lib/discovery/market/rising-card'
import { LIVE_STATUSES } from '@/lib/listings/listing-card-data'
import { selectHottestAuction } from './highlight-queries'
import { fetchListings } from './home-queries'

const staleTime = 5 * MINUTE
const COUNT_ONLY = { count: 'exact', head: true } as const
const ago = (time: number) => new Date(Date.now() - time).toISOString()

export type PulseSnapshot = Awaited<ReturnType<typeof fetchPulse>>

export const marketPulseQuery = () =>
  queryOptions({ queryKey: ['market-pulse'], queryFn: fetchPulse, staleTime })

/** A read that fails leaves only its own figure empty. */
async function fetchPulse() {
  const now = ago(0)
  const [listings, posts, sales, auctions, game, category, hottest, ending] = await Promise.all([
    supabase
      .from('listings')
      .select('id', COUNT_ONLY)
      .in('status', LIVE_STATUSES)
      .is('sold_at', null)
      .gte('created_at', ago(DAY)),
    supabase.from('lf_posts').select('id', COUNT_ONLY).eq('status', 'open'),
    supabase
      .from('verified_sales_public')
      .select('id', COUNT_ONLY)
      .gte('verified_at', ago(7 * DAY)),
    supabase.from('auctions').select('id', COUNT_ONLY).eq('status', 'active').gt('ends_at', now),
    supabase.from('top_game_of_week').select('*').maybeSingle(),
    supabase.from('top_lf_category').select('*').maybeSingle(),
    selectHottestAuction().gt('ends_at', now).maybeSingle(),
    supabase
      .from('auctions')
      .select('id, title, current_bid, starting_bid, ends_at')
      .eq('status', 'active')
      .gt('ends_at', now)
      .order('ends_at')
      .limit(1)
      .maybeSingle(),
  ])
  return {
    newToday: listings.count,
    activeLF: posts.count,
    soldRecent: sales.count,
    activeAuctions: auctions.count,
    topGame: game.data,
    topLFCategory: category.data,
    hotAuction: hottest.data,
    endingSoonAuction: ending.data,
  }
}

/**
 * Separate from the pulse, which is refetched on every live change. The view count has no index, so this
 * query reads every listing on offer.
 */
export const mostViewedQuery = () =>
  queryOptions({
    queryKey: ['most-viewed-listing'],
    queryFn: async () => (await fetchListings({ orderBy: 'view_count', limit: 1 }))[0] ?? null,
    staleTime,
    retry: false,
  })

export const mostWatchedCardQuery = () =>
  queryOptions({
    queryKey: ['most-watched-card'],
    queryFn: async () => (await supabase.from('most_watched_card').select('*').maybeSingle()).data,
    staleTime,
  })

export const fastestRisingCardQuery = () =>
  queryOptions({
    queryKey: ['fastest-rising-card', 'sales'],
    queryFn: async () =>
      findFastestRising(await fetchPublicSales({ since: ago(30 * DAY), limit: 500 }), Date.now()),
    staleTime,
    retry: false,
  })
