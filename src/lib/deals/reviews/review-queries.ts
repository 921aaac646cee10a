import { queryOptions, useQueryClient } from '@tanstack/react-query'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import type { SaveAttempt } from '@/lib/backend/add-row'
import { isDuplicate } from '@/lib/backend/is-duplicate'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { sideOf } from '@/lib/deals/sales/sale-facts'
import { fetchSale, type Sale } from '@/lib/deals/sales/sale-queries'
import type { OwnReview, ReviewDraft } from './review-rules'

/** The sale that a user reviews, and their existing review, if any. */
export type ReviewSubject = { sale: Sale; userId: string; existing: OwnReview | null }

export const NOT_REVIEWABLE =
  "This sale can't be reviewed. Reviews are for the first confirmed sale of an approved listing, and for one to each further buyer with a verified identity."

const QUERIES_WITH_REVIEWS = [
  'my-transaction-reviews',
  'review-sale',
  'seller-verified-reviews',
  'trust-stats',
]

const selectOwnReviews = (userId: string) =>
  supabase
    .from('transaction_reviews')
    .select('id, sale_id, stars, comment, tags, created_at')
    .eq('reviewer_id', userId)

export const ownReviewsQuery = (userId: string) =>
  queryOptions({
    queryKey: ['my-transaction-reviews', userId],
    queryFn: () => readAll(() => selectOwnReviews(userId).order('id')),
  })

/**
 * Returns the subject of a review, or why this user can't write one. The result isn't cached, since the form
 * would otherwise start with outdated values.
 */
export const reviewSaleQuery = (saleId: string, userId: string) =>
  queryOptions({
    queryKey: ['review-sale', saleId, userId],
    gcTime: 0,
    queryFn: async (): Promise<ReviewSubject | { refusal: string }> => {
      const sale = await fetchSale(saleId)
      if (!sale) return { refusal: 'Transaction not found or not accessible.' }
      if (!sale.buyer_confirmed) return { refusal: 'This sale has not been verified yet.' }
      if (userId !== sale.buyer_id && userId !== sale.seller_id)
        return { refusal: 'You are not part of this transaction.' }
      if (!sale.earns_trust) return { refusal: NOT_REVIEWABLE }
      const { data: existing } = await selectOwnReviews(userId)
        .eq('sale_id', saleId)
        .maybeSingle()
        .throwOnError()
      return { sale, userId, existing }
    },
  })

export function useSaveReview(subject: ReviewSubject, postedText: string) {
  const queryClient = useQueryClient()
  const pageSignal = usePageSignal()
  return useSaveRow({
    mutationFn: (draft: ReviewDraft, row) => saveReview(row, subject, draft),
    success: subject.existing ? 'Review updated' : postedText,
    onMutate: pageSignal,
    // Refetches after errors, too: the review may have been written on another screen. The form stays busy
    // until the data has been refetched, since the next change starts from it.
    onSettled: () =>
      Promise.all(QUERIES_WITH_REVIEWS.map((key) => queryClient.invalidateQueries({ queryKey: [key] }))),
  })
}

async function saveReview(
  { id, store }: SaveAttempt,
  { sale, userId, existing }: ReviewSubject,
  { stars, comment, tags }: ReviewDraft,
) {
  const reviews = supabase.from('transaction_reviews')
  const words = { stars, tags, comment: comment.trim() || null }
  if (existing) {
    const { data } = await reviews.update(words).eq('id', existing.id).select('id').throwOnError()
    if (data.length === 0) throw new Error("This review couldn't be updated.")
    return
  }

  const { role, other } = sideOf(sale, userId)
  if (!other) throw new Error('This member no longer has an account.')
  const parties = { reviewer_id: userId, reviewee_id: other.id, reviewer_role: role }
  const storing = store('transaction_reviews', () =>
    reviews.insert({ ...words, ...parties, sale_id: sale.id, id }).throwOnError(),
  )
  await storing.catch((error) => {
    throw isDuplicate(error) ? new Error('You have already reviewed this transaction.') : error
  })
}
