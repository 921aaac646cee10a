import { useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { StarIcon } from 'lucide-react'
import { EmptyState } from '@/components/ui/empty-state'
import { NextPage } from '@/components/ui/next-page'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { Skeleton } from '@/components/ui/skeleton'
import { receivedReviewsQuery } from '@/lib/deals/reviews/received-reviews'
import { trustStatsQuery } from '@/lib/sellers/trust/trust-queries'
import { VerifiedReviewCard } from './VerifiedReviewCard'

/** A member's reviews, newest first, for their public page and their own dashboard. */
export function ReceivedReviews({
  userId,
  showsAverage = false,
}: {
  userId: string
  showsAverage?: boolean
}) {
  const list = useInfiniteQuery(receivedReviewsQuery(userId))
  const { data: stats } = useQuery(trustStatsQuery(userId))
  const reviews = list.data?.pages.flat()

  if (list.isPending) {
    return (
      <div role="status" className="grid gap-2.5">
        <span className="sr-only">Loading…</span>
        <Skeleton className="h-7 w-1/2" />
        <Skeleton className="h-32 rounded-md" />
        <Skeleton className="h-32 rounded-md" />
      </div>
    )
  }
  if (!reviews) return <QueryError onRetry={list.refetch} />
  if (reviews.length === 0) {
    return (
      <EmptyState icon={StarIcon} title="No reviews yet">
        Reputation builds as buyers leave reviews after deals.
      </EmptyState>
    )
  }

  const total = stats?.reviews_count ? (
    <span className="flex items-center gap-1 tabular-nums">
      {showsAverage && <StarIcon aria-hidden className="size-3.5 fill-current text-gold" />}
      {showsAverage && `${stats.avg_rating.toFixed(1)} · `}
      {stats.reviews_count} total
    </span>
  ) : null
  return (
    <Section title="Verified Reviews" action={total} className="mt-0">
      <div className="grid grid-cols-1 gap-2.5">
        {reviews.map((review) => (
          <VerifiedReviewCard key={review.id} review={review} />
        ))}
      </div>
      {reviews.length !== stats?.reviews_count && <NextPage list={list} />}
    </Section>
  )
}

export const ProfileReviewsTab = ({ userId }: { userId: string }) => (
  <ReceivedReviews userId={userId} showsAverage />
)
