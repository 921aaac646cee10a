import { ShieldCheckIcon } from 'lucide-react'
import { StarRating } from '@/components/sellers/trust/StarRating'
import { Avatar } from '@/components/ui/avatar'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import type { ReceivedReview } from '@/lib/deals/reviews/received-reviews'
import { formatTimeAgo } from '@/lib/sellers/short-times'

/**
 * A review. It is "verified" because it belongs to a confirmed sale. Render it only in the browser, since it
 * shows a relative time.
 */
export function VerifiedReviewCard({ review, className }: { review: ReceivedReview; className?: string }) {
  const { rater, stars, comment, tags, reviewer_role, created_at } = review
  const name = rater?.display_name || rater?.username || 'Anonymous'
  return (
    <Panel asChild className={cn('grid grid-cols-1 gap-2.5', className)}>
      <article aria-label={`Review by ${name}`}>
        <div className="flex items-start gap-3">
          <Avatar name={name} src={rater?.avatar_url} />
          <div className="min-w-0 flex-1">
            <p className="flex flex-wrap items-center gap-x-2 gap-y-0.5">
              <span className="truncate font-semibold">{name}</span>
              <Badge tone="good" title="Tied to a verified completed transaction">
                <ShieldCheckIcon aria-hidden />
                Verified
              </Badge>
            </p>
            <p className="text-ink-faint text-xs">
              <span className="uppercase tracking-wide">
                {reviewer_role === 'buyer' ? 'Buyer' : 'Seller'}
              </span>
              {' · '}
              <time dateTime={created_at}>{formatTimeAgo(created_at, Date.now())}</time>
            </p>
          </div>
          <StarRating value={stars} />
        </div>
        {comment && <p className="wrap-anywhere whitespace-pre-line text-md">{comment}</p>}
        {tags.length > 0 && (
          <p className="flex flex-wrap gap-1.5">
            {[...new Set(tags)].map((tag) => (
              <Badge key={tag} className="wrap-anywhere">
                {tag}
              </Badge>
            ))}
          </p>
        )}
      </article>
    </Panel>
  )
}
