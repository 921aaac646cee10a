import { cn } from '@/lib/base/cn'

/**
 * A red dot with a number on an icon; nothing at 0. Screen readers get only the icon's own label, so put the
 * number there, too.
 */
export function CountBadge({
  count,
  max = 9,
  className,
}: {
  count: number
  max?: number
  className?: string
}) {
  if (count <= 0) return null
  return (
    <span
      aria-hidden
      className={cn(
        'pointer-events-none absolute grid h-4 min-w-4 place-items-center rounded-full bg-bad px-1 font-bold text-[0.625rem] text-on-bad tabular-nums leading-none',
        className,
      )}
    >
      {count > max ? `${max}+` : count}
    </span>
  )
}
