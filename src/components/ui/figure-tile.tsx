import type { LucideIcon } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import { cn } from '@/lib/base/cn'

/** A grid of `FigureTile`s and nothing else, in two columns unless `className` says otherwise. */
export function FigureGrid({ className, ...props }: ComponentProps<'dl'>) {
  return <dl className={cn('grid grid-cols-2 gap-2', className)} {...props} />
}

type FigureTileProps = {
  icon?: LucideIcon
  label: ReactNode
  value: ReactNode
  /** A line under the value. */
  sub?: ReactNode
  highlight?: boolean
  /** Without its own box, for figures that share one. */
  bare?: boolean
  className?: string
}

/** One figure under its label. Must be inside a `FigureGrid`. */
export function FigureTile({ icon: Icon, label, value, sub, highlight, bare, className }: FigureTileProps) {
  return (
    <div
      className={cn(
        'min-w-0',
        !bare && 'rounded-md bg-surface px-3 py-2.5 inset-ring',
        !bare && (highlight ? 'inset-ring-gold/55' : 'inset-ring-line/50'),
        className,
      )}
    >
      <dt className="flex items-start gap-1.5 font-medium text-2xs text-ink-faint min-[22.5rem]:uppercase min-[22.5rem]:tracking-wide">
        {Icon && (
          <Icon
            aria-hidden
            className={cn('mt-px size-3.25 shrink-0 max-[23.4rem]:hidden', highlight && 'text-gold')}
          />
        )}
        <span className="min-w-0">{label}</span>
      </dt>
      <dd className={cn('price mt-0.5 truncate', bare ? 'text-md' : 'text-lg')}>{value}</dd>
      {sub && <dd className="truncate text-ink-faint text-xs">{sub}</dd>}
    </div>
  )
}
