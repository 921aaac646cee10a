import { cn } from '@/lib/base/cn'

type ProgressBarProps = { label: string; value: number; max?: number; className?: string }

export function ProgressBar({ label, value, max = 100, className }: ProgressBarProps) {
  const share = max > 0 ? Math.min(Math.max(value / max, 0), 1) : 0
  return (
    <div
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={max}
      aria-valuenow={value}
      className={cn('h-1.5 overflow-hidden rounded-full bg-ink/12', className)}
    >
      <div
        className="h-full rounded-full bg-gold transition-[width] duration-200"
        style={{ width: `${share * 100}%` }}
      />
    </div>
  )
}
