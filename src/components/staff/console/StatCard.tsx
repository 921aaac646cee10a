import type { LucideIcon } from 'lucide-react'
import { FigureTile } from '@/components/ui/figure-tile'
import { cn } from '@/lib/base/cn'

type StatCardProps = {
  icon: LucideIcon
  label: string
  /** `undefined` while it is unknown, which is not the same as 0. */
  value: number | undefined
  highlight?: boolean
  danger?: boolean
}

/** Must be inside a `FigureGrid`. */
export function StatCard({ icon, label, value, highlight = false, danger = false }: StatCardProps) {
  const isGold = highlight && !danger
  return (
    <FigureTile
      icon={icon}
      label={label}
      highlight={isGold}
      className={cn(danger && 'inset-ring-bad/60 [&_svg]:text-bad')}
      value={
        <span className={cn('text-2xl', danger && 'text-bad', isGold && 'text-gold')}>
          {value?.toLocaleString() ?? '—'}
        </span>
      }
    />
  )
}
