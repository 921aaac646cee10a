import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'

export const adminStatsQuery = () => queryOptions({ queryKey: ['admin-stats'], queryFn: fetchAdminStats })

export type AdminStats = Awaited<ReturnType<typeof fetchAdminStats>>

async function fetchAdminStats() {
  const { data } = await supabase.rpc('get_admin_stats').single().throwOnError()
  const { open_reports, ...counts } = data
  return { ...counts, openReports: open_reports }
}

export const waitingCountQuery = (queue: 'seller-verifications' | 'breaker-applications' | 'disputes') =>
  queryOptions({
    queryKey: [`admin-${queue}-count`],
    queryFn: async () => (await supabase.rpc('count_waiting', { _queue: queue }).throwOnError()).data,
    refetchInterval: 30_000,
  })

export const mostViewedQuery = () =>
  queryOptions({ queryKey: ['admin-most-viewed'], queryFn: fetchMostViewed })

export type ViewedListing = Awaited<ReturnType<typeof fetchMostViewed>>[number]

async function fetchMostViewed() {
  const { data } = await supabase
    .from('listings')
    .select(
      'id, title, price, view_count, is_featured, is_trending, listing_images (image_url, display_order)',
    )
    .eq('status', 'approved')
    .order('view_count', { ascending: false })
    .limit(8)
    .throwOnError()
  return data
}

const QUERIES_WITH_WAITING_WORK = [
  'admin-stats',
  'admin-listings',
  'admin-reports',
  'admin-verified-sales',
  'admin-disputes-count',
  'admin-seller-verifications',
  'admin-seller-verifications-count',
  'admin-breaker-applications',
  'admin-breaker-applications-count',
]

/** Refetches the lists of waiting work, since cached ones may lack what a tile or notification announced. */
export function refreshWaitingWork(queryClient: QueryClient) {
  for (const key of QUERIES_WITH_WAITING_WORK) {
    void queryClient.invalidateQueries({ queryKey: [key] }, { cancelRefetch: false })
  }
}
