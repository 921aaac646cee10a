import { StarIcon } from 'lucide-react'
import { cn } from '@/lib/base/cn'

type StarRatingProps = {
  value: number
  /** The number of reviews. With it, the score is also shown as a number. */
  count?: number
  /** The size of one star, in pixels. */
  size?: number
}

export function StarRating({ value, count, size = 14 }: StarRatingProps) {
  if (count === 0) return <span className="text-ink-faint text-xs">No reviews yet</span>
  return (
    <span className="inline-flex items-center gap-1.5 text-ink-soft text-xs tabular-nums">
      <span role="img" aria-label={`${value.toFixed(1)} of 5 stars`} className="inline-flex gap-0.5">
        {[1, 2, 3, 4, 5].map((star) => (
          <StarIcon
            key={star}
            aria-hidden
            size={size}
            className={cn('fill-current', star <= Math.round(value) ? 'text-gold' : 'text-ink/15')}
          />
        ))}
      </span>
      {count !== undefined && `${value ? value.toFixed(1) : '—'} (${count})`}
    </span>
  )
}
