import type { Tables } from '@/lib/backend/database-types'
import { DAY } from '@/lib/base/time-units'

export const MAX_COMMENT = 500

export type OwnReview = Pick<
  Tables<'transaction_reviews'>,
  'id' | 'sale_id' | 'stars' | 'comment' | 'tags' | 'created_at'
>
export type ReviewDraft = { stars: number; comment: string; tags: string[] }

/**
 * The wording that differs between the review page and the dialog, which share one form. The tags depend on
 * the author's side of the sale.
 */
export type ReviewWording = {
  tags: Record<'buyer' | 'seller', string[]>
  commentRows: number
  postLabel: string
  postedText: string
}

export const REVIEW_PAGE: ReviewWording = {
  tags: {
    buyer: [
      'Fast response',
      'Smooth transaction',
      'Item as described',
      'On-time meetup',
      'Secure packaging',
      'Easy to deal with',
    ],
    seller: [
      'Trusted buyer',
      'Prompt payment',
      'Easy to deal with',
      'On-time meetup',
      'Smooth transaction',
      'Fast response',
    ],
  },
  commentRows: 4,
  postLabel: 'Submit review',
  postedText: 'Review submitted',
}

const SELLER_TAGS = [
  'Fast response',
  'Legit seller',
  'Accurate condition',
  'Smooth meetup',
  'Well packaged',
  'Recommended seller',
]
const BUYER_TAGS = [
  'Fast response',
  'Prompt payment',
  'Smooth meetup',
  'Easy to deal with',
  'Recommended buyer',
]

export const REVIEW_DIALOG: ReviewWording = {
  tags: { buyer: SELLER_TAGS, seller: BUYER_TAGS },
  commentRows: 3,
  postLabel: 'Post review',
  postedText: 'Review posted',
}

/**
 * Returns the form's initial values. The review page and the dialog offer different tags, so a saved review
 * may have some that this form doesn't show. They stay in the review.
 */
export const startDraft = (review: OwnReview | null): ReviewDraft => ({
  stars: review?.stars ?? 5,
  comment: review?.comment ?? '',
  tags: review?.tags ?? [],
})

export const isEditable = (review: Pick<OwnReview, 'created_at'>, now: number) =>
  now - Date.parse(review.created_at) < DAY
