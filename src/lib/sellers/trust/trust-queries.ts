import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { MINUTE } from '@/lib/base/time-units'

export type TrustStats = NonNullable<Awaited<ReturnType<typeof fetchTrustStats>>>
export type UserBadge = Awaited<ReturnType<typeof fetchUserBadges>>[number]

export const trustStatsQuery = (userId: string) =>
  queryOptions({
    queryKey: ['trust-stats', userId],
    queryFn: () => fetchTrustStats(userId),
    enabled: userId !== '',
    staleTime: MINUTE,
  })

export const userBadgesQuery = (userId: string) =>
  queryOptions({
    queryKey: ['user-badges', userId],
    queryFn: () => fetchUserBadges(userId),
    staleTime: MINUTE,
  })

export const trustIndicatorsQuery = (userId: string, peerId?: string) =>
  queryOptions({
    queryKey: ['trust-indicators', userId, peerId ?? null],
    queryFn: () => fetchTrustIndicators(userId, peerId),
    enabled: userId !== '',
    staleTime: MINUTE,
  })

/** Reads a member's trust statistics. Without reviews, the rating is 0. */
export async function fetchTrustStats(userId: string) {
  const { data } = await supabase
    .from('user_trust_stats')
    .select('*')
    .eq('user_id', userId)
    .maybeSingle()
    .throwOnError()
  if (!data) return null
  // A view's columns are all typed as nullable.
  return {
    ...data,
    account_age_days: data.account_age_days ?? 0,
    verified_deals: data.verified_deals ?? 0,
    verified_sales_count: data.verified_sales_count ?? 0,
    purchases_count: data.purchases_count ?? 0,
    auctions_completed: data.auctions_completed ?? 0,
    reviews_count: data.reviews_count ?? 0,
    avg_rating: Number(data.avg_rating),
  }
}

/** Returns a member's badges, the newest award first. */
export async function fetchUserBadges(userId: string) {
  const { data } = await supabase
    .from('user_badges')
    .select(
      'badge_code, awarded_at, definition:badge_definitions(code, name, description, icon, tier, manual)',
    )
    .eq('user_id', userId)
    .order('awarded_at', { ascending: false })
    .order('badge_code', { ascending: false })
    .throwOnError()
  return data
}

/**
 * Returns a member's trust indicators. With the signed-in viewer as the peer, they include whether the two
 * have dealt before.
 */
export async function fetchTrustIndicators(userId: string, peerId?: string): Promise<string[]> {
  // Without a peer this must be `null`, which the generated types of arguments never allow.
  const pair = { _user_id: userId, _peer_id: (peerId ?? null) as string }
  const { data } = await supabase.rpc('get_user_trust_indicators', pair).throwOnError()
  return data ?? []
}
