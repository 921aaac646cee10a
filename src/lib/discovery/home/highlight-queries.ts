import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { DAY, MINUTE } from '@/lib/base/time-units'
import { fetchPublicSales } from '@/lib/discovery/market/public-sales'
import { fetchFeaturedShowcase } from './featured-showcase'

export const grailQuery = () =>
  queryOptions({
    queryKey: ['marketplace-highlights-grail'],
    queryFn: async () => (await fetchFeaturedShowcase(1))[0] ?? null,
    staleTime: 5 * MINUTE,
  })

export const biggestSaleQuery = () =>
  queryOptions({
    queryKey: ['biggest-sale-today'],
    queryFn: async () => {
      const since = new Date(Date.now() - DAY).toISOString()
      return (await fetchPublicSales({ since, orderBy: 'final_price', limit: 1 }))[0] ?? null
    },
    staleTime: MINUTE,
    retry: false,
  })

export const selectHottestAuction = () =>
  supabase
    .from('auctions')
    .select('id, title, thumbnail_url, image_url, current_bid, starting_bid, bid_count, watch_count, ends_at')
    .eq('status', 'active')
    .order('bid_count', { ascending: false })
    .order('watch_count', { ascending: false })
    .limit(1)

export type HottestAuction = NonNullable<Awaited<ReturnType<typeof selectHottestAuction>>['data']>[number]

/**
 * Selects by status alone, so an overdue auction stays until it is settled. Its countdown shows that it has
 * ended.
 */
export const hottestAuctionQuery = () =>
  queryOptions({
    queryKey: ['hottest-auction'],
    queryFn: async () => (await selectHottestAuction()).data?.[0] ?? null,
    staleTime: MINUTE,
    refetchInterval: MINUTE,
  })
