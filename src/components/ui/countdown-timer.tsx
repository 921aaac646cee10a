import { cn } from '@/lib/base/cn'
import { formatRemaining, useCountdown } from '@/lib/base/countdown'
import { MINUTE } from '@/lib/base/time-units'

const URGENT_MS = 5 * MINUTE

/** Shows the time left until `endsAt`, or "Ended" without one. Each second, only this component rerenders. */
export function CountdownTimer({ endsAt, className }: { endsAt: string | null; className?: string }) {
  const left = useCountdown(endsAt)
  if (left === null) return null
  const isUrgent = left > 0 && left < URGENT_MS
  return (
    <span
      // Otherwise, the browser would translate each second anew.
      translate={left > 0 ? 'no' : undefined}
      className={cn(
        'inline-flex items-center gap-1.5 whitespace-nowrap font-semibold tabular-nums',
        left === 0 ? 'text-ink-faint' : isUrgent ? 'text-warn' : 'text-gold-light',
        className,
      )}
    >
      {left > 0 && (
        <span
          aria-hidden
          className={cn('size-1.5 animate-pulse rounded-full', isUrgent ? 'bg-bad' : 'bg-gold')}
        />
      )}
      {formatRemaining(left)}
    </span>
  )
}
