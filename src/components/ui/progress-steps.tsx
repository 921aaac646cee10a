import { cn } from '@/lib/base/cn'

/** Shows the progress through several steps; `current` counts from 1. */
export function ProgressSteps({
  current,
  total,
  className,
}: {
  current: number
  total: number
  className?: string
}) {
  return (
    <div
      role="progressbar"
      aria-label="Progress"
      aria-valuemin={1}
      aria-valuemax={total}
      aria-valuenow={current}
      aria-valuetext={`Step ${current} of ${total}`}
      className={cn('flex gap-1.5', className)}
    >
      {Array.from({ length: total }, (_, step) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: a step is identified by its number
          key={step}
          className={cn(
            'h-1 flex-1 rounded-full transition-[background-color] duration-150',
            step < current ? 'bg-gold' : 'bg-line',
          )}
        />
      ))}
    </div>
  )
}
