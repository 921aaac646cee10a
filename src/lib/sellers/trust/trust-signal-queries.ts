/*
 * Gives staff the reviews, sellers, reported listings and sales that may need a decision, and
 * builds the actions that hide a review or exclude a sale. Each list has a limit and a cache key
 * of its own. Building an action changes nothing yet: it returns the `write` to run, the message
 * for its success and the keys of the queries that the write makes outdated.
 */
import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import {
  asSeen,
  changeSale,
  exclusion,
  QUERIES_WITH_REVIEWED_SALES,
  selectSalesWithParties,
} from '@/lib/deals/sales/sale-review-queries'
import { attachListings } from '@/lib/staff/moderation/report-queries'
import { requireChange, type StaffAction } from '@/lib/staff/staff-action'
import { findRepeatReports } from './repeat-reports'

export const REVIEWS_LIMIT = 60
export const SIGNALS_LIMIT = 50

export const allReviewsQuery = () =>
  queryOptions({ queryKey: ['admin-trust-reviews'], queryFn: fetchAllReviews })

export const suspiciousSellersQuery = () =>
  queryOptions({ queryKey: ['admin-trust-suspicious'], queryFn: fetchSuspiciousSellers })

export const repeatReportsQuery = () =>
  queryOptions({ queryKey: ['admin-trust-repeat'], queryFn: fetchRepeatReports })

export const disputesQuery = () =>
  queryOptions({ queryKey: ['admin-trust-disputes'], queryFn: fetchDisputes })

export const trustAbuseQuery = () =>
  queryOptions({ queryKey: ['admin-trust-abuse'], queryFn: fetchSuspiciousSales })

export type ModeratedReview = Awaited<ReturnType<typeof fetchAllReviews>>[number]
/**
 * Suspicious sales come from the same select as disputes, so their rows fit this type too.
 */
export type SignalledSale = Awaited<ReturnType<typeof fetchDisputes>>[number]

async function fetchAllReviews() {
  const { data } = await supabase
    .from('transaction_reviews')
    .select(`
      *,
      reviewer:profiles!transaction_reviews_reviewer_id_fkey (username),
      reviewee:profiles!transaction_reviews_reviewee_id_fkey (username)
    `)
    .order('created_at', { ascending: false })
    .limit(REVIEWS_LIMIT)
    .throwOnError()
  return data
}

async function fetchSuspiciousSellers() {
  // One sign is enough: two strikes, a ban or a flagged reputation. The order goes by strikes
  // alone, so a banned seller without strikes comes after all those who have some.
  const { data } = await supabase
    .from('profiles')
    .select('id, username, display_name, strike_count, banned, reputation_flagged')
    .or('strike_count.gte.2,banned.eq.true,reputation_flagged.eq.true')
    .order('strike_count', { ascending: false })
    .limit(SIGNALS_LIMIT)
    .throwOnError()
  return data
}

/** Resolved reports count as much as open ones. */
async function fetchRepeatReports() {
  // Only the 500 newest reports are counted. Their order matters, because `findRepeatReports`
  // keeps it for listings with equally many reports.
  const { data } = await supabase
    .from('reports')
    .select('listing_id, reporter_id, reason')
    .order('created_at', { ascending: false })
    .limit(500)
    .throwOnError()
  return attachListings(findRepeatReports(data))
}

async function fetchDisputes() {
  return (await selectSalesWithParties().eq('buyer_rejected', true).limit(SIGNALS_LIMIT).throwOnError()).data
}

async function fetchSuspiciousSales() {
  // `{}` is the empty value here, so only sales with at least one flag pass.
  const flagged = selectSalesWithParties().filter('suspicion_flags', 'neq', '{}')
  return (await flagged.limit(SIGNALS_LIMIT).throwOnError()).data
}

export function toggleHidden(id: string, isHidden: boolean): StaffAction {
  // `isHidden` is the state before the change: a hidden review becomes visible and loses its
  // reason, and a visible one gets both.
  const patch = { hidden: !isHidden, hidden_reason: isHidden ? null : 'Hidden by admin' }
  return {
    write: () =>
      requireChange('review', supabase.from('transaction_reviews').update(patch).eq('id', id).select('id')),
    success: isHidden ? 'Review restored' : 'Review hidden',
    stale: ['admin-trust-reviews', 'seller-verified-reviews', 'trust-stats'],
  }
}

/**
 * Excludes a sale from the market, or restores it. Unlike an exclusion in the sales review, this isn't a
 * verdict on the sale and isn't logged.
 */
export const toggleExclude = (sale: SignalledSale): StaffAction => ({
  write: () => changeSale(asSeen(sale), exclusion(!sale.excluded_from_market)),
  success: sale.excluded_from_market ? 'Sale restored to market' : 'Sale excluded from reputation',
  stale: QUERIES_WITH_REVIEWED_SALES,
})
