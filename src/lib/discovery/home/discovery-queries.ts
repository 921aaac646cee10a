/*
 * Defines the home page's queries for open "looking for" posts and recent sales. Both post queries
 * read through `fetchOpenPosts`, and each result counts as fresh for a minute.
 */
import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { MINUTE } from '@/lib/base/time-units'
import { fetchPublicSales } from '@/lib/discovery/market/public-sales'

export type LfStripFilter = 'recent' | 'urgent' | 'cash' | 'hot'

async function fetchOpenPosts(filter: LfStripFilter, limit: number) {
  let query = supabase
    .from('lf_posts')
    .select('id, title, game, urgent, cash_ready, budget_max, view_count, created_at')
    .eq('status', 'open')
  if (filter === 'urgent') query = query.eq('urgent', true)
  if (filter === 'cash') query = query.eq('cash_ready', true)
  // This order comes before the date below, so the date only decides between posts with equal
  // views. "recent" adds no condition and sorts by date alone.
  if (filter === 'hot') query = query.order('view_count', { ascending: false })
  return (await query.order('created_at', { ascending: false }).limit(limit).throwOnError()).data
}

export const lfStripQuery = (filter: LfStripFilter) =>
  queryOptions({
    queryKey: ['lf-strip', filter],
    queryFn: () => fetchOpenPosts(filter, 8),
    staleTime: MINUTE,
  })

/**
 * Needs a key of its own: the strip's "hot" filter caches 8 posts, this query 5.
 */
export const hotLfQuery = () =>
  queryOptions({ queryKey: ['hot-lf-requests'], queryFn: () => fetchOpenPosts('hot', 5), staleTime: MINUTE })

export const recentSalesQuery = () =>
  queryOptions({
    queryKey: ['recently-verified-sales'],
    queryFn: () => fetchPublicSales({ limit: 6 }),
    staleTime: MINUTE,
  })
