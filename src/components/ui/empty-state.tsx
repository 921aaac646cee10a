import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { cn } from '@/lib/base/cn'

type EmptyStateProps = {
  icon?: LucideIcon
  title: ReactNode
  /** Details, such as what will appear here. */
  children?: ReactNode
  /** The next step: a button or a link. */
  action?: ReactNode
  className?: string
}

export function EmptyState({ icon: Icon, title, children, action, className }: EmptyStateProps) {
  return (
    <div
      className={cn(
        'flex flex-col items-center rounded-lg border border-line border-dashed px-6 py-8 text-center text-ink-soft',
        className,
      )}
    >
      {Icon && <Icon aria-hidden className="mb-2.5 size-7.5 text-gold" strokeWidth={1.75} />}
      <h2 className="text-ink">{title}</h2>
      {children && <div className="mt-1 max-w-xs text-pretty">{children}</div>}
      {action && <div className="mt-4">{action}</div>}
    </div>
  )
}
