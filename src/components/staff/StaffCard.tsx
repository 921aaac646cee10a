import type { ComponentProps } from 'react'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'

type StaffCardProps = ComponentProps<'article'> & {
  /** Tells screen readers whose buttons these are. */
  label: string
  isAlarming?: boolean
  /** Fades the card, for items that staff have hidden or excluded. The text stays readable. */
  isDimmed?: boolean
}

export function StaffCard({ label, isAlarming, isDimmed, className, ...props }: StaffCardProps) {
  return (
    <Panel
      asChild
      className={cn(
        'wrap-anywhere grid grid-cols-1 gap-2.5 text-md',
        isAlarming && 'inset-ring-bad/60',
        isDimmed && 'bg-transparent text-ink-faint',
        className,
      )}
    >
      <article aria-label={label} {...props} />
    </Panel>
  )
}

/** Badges or buttons, in as many lines as they need. */
export function CardRow({ className, ...props }: ComponentProps<'div'>) {
  return <div className={cn('flex flex-wrap items-center gap-2', className)} {...props} />
}
