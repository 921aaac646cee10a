import { infiniteQueryOptions } from '@tanstack/react-query'
import { type Cursor, newestFirst } from '@/lib/backend/newest-first'
import { supabase } from '@/lib/backend/supabase'

const pages = newestFirst(20)

export type ReceivedReview = Awaited<ReturnType<typeof fetchReceivedReviews>>[number]

/** The reviews that a member has received. `trustStatsQuery` has their number and average. */
export const receivedReviewsQuery = (userId: string) =>
  infiniteQueryOptions({
    queryKey: ['seller-verified-reviews', userId],
    queryFn: ({ pageParam }) => fetchReceivedReviews(userId, pageParam),
    ...pages.options,
  })

async function fetchReceivedReviews(userId: string, after: Cursor) {
  const read = supabase
    .from('transaction_reviews')
    .select(
      `id, stars, comment, tags, created_at, reviewer_role,
      rater:profiles!transaction_reviews_reviewer_id_fkey(display_name, username, avatar_url)`,
    )
    .eq('reviewee_id', userId)
    // RLS lets staff and authors read hidden reviews, so this leaves them out.
    .eq('hidden', false)
  return (await pages.page(read, after).throwOnError()).data
}
