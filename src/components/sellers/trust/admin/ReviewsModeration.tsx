/*
 * Lists members' reviews for staff, who can hide or restore each one. `ReviewsModeration` runs the
 * query and hands it to `StaffList`, with `ReviewCard` to draw a row. A hidden review is still
 * drawn, but dimmed and marked, so that staff can bring it back.
 */
import { useQuery } from '@tanstack/react-query'
import { EyeIcon, EyeOffIcon, StarIcon } from 'lucide-react'
import { StarRating } from '@/components/sellers/trust/StarRating'
import { ActionButton } from '@/components/staff/ActionButton'
import { LocalTime } from '@/components/staff/LocalTime'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Badge } from '@/components/ui/badge'
import {
  allReviewsQuery,
  type ModeratedReview,
  REVIEWS_LIMIT,
  toggleHidden,
} from '@/lib/sellers/trust/trust-signal-queries'
import { MemberLink } from './MemberLink'

export function ReviewsModeration() {
  const reviews = useQuery(allReviewsQuery())
  return (
    <StaffList
      query={reviews}
      keyOf={byId}
      empty="No reviews yet."
      emptyIcon={StarIcon}
      limit={REVIEWS_LIMIT}
    >
      {(review) => <ReviewCard review={review} />}
    </StaffList>
  )
}

/**
 * The arrow runs from the reviewer to the member reviewed. The button gives `toggleHidden` the
 * present state, not the wanted one: a visible review sends `false` under the label "Hide". The
 * row of tags is rendered even without tags, and `empty:hidden` then removes it, so that it leaves
 * no gap in the card.
 */
function ReviewCard({ review }: { review: ModeratedReview }) {
  const { hidden } = review
  return (
    <StaffCard label={`Review by @${review.reviewer?.username ?? '?'}`} isAlarming={hidden} isDimmed={hidden}>
      <CardRow>
        <StarRating value={review.stars} />
        <Badge className="uppercase">{review.reviewer_role}</Badge>
        {hidden && <Badge tone="bad">Hidden</Badge>}
        <LocalTime at={review.created_at} dateOnly className="ml-auto text-ink-faint text-xs" />
      </CardRow>
      {review.comment && <p className="whitespace-pre-line">{review.comment}</p>}
      <CardRow className="gap-1.5 empty:hidden">
        {review.tags.map((tag) => (
          <Badge key={tag}>{tag}</Badge>
        ))}
      </CardRow>
      <CardRow className="justify-between">
        <p className="text-sm">
          <MemberLink id={review.reviewer_id} profile={review.reviewer} /> →{' '}
          <MemberLink id={review.reviewee_id} profile={review.reviewee} />
        </p>
        <ActionButton icon={hidden ? EyeIcon : EyeOffIcon} action={() => toggleHidden(review.id, hidden)}>
          {hidden ? 'Restore' : 'Hide'}
        </ActionButton>
      </CardRow>
    </StaffCard>
  )
}
