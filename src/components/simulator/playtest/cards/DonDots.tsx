/*
 * Draws a row of dots that takes no pointer events, so presses reach the card beneath; the caller
 * places it through className.
 */
import { cn } from '@/lib/base/cn'

/** One dot for each attached DON!!, and a figure for those beyond `max`. */
export function DonDots({ count, max, className }: { count: number; max: number; className: string }) {
  // A count of 8 with a max of 6 gives six dots and "+2"; a count of 6 gives six dots and no
  // figure.
  const dots = Array.from({ length: Math.min(count, max) }, (_, index) => index)
  return (
    <span className={cn('pointer-events-none absolute flex items-center gap-0.5', className)}>
      {dots.map((dot) => (
        <span
          key={dot}
          role="img"
          aria-label="DON"
          className="size-2 rounded-full bg-warn ring-1 ring-black"
        />
      ))}
      {count > max && (
        <span className="rounded-full bg-black/85 px-0.5 font-bold text-[9px] text-warn leading-none">
          +{count - max}
        </span>
      )}
    </span>
  )
}
