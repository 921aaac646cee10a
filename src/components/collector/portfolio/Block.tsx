/*
 * Provides the portfolio's box for figures, with a small heading, an optional icon and room for
 * something beside the heading, and a matching line of small print. Both only lay out what they
 * are given.
 */
import type { LucideIcon } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'

type BlockProps = {
  icon?: LucideIcon
  title: string
  aside?: ReactNode
  className?: string
  children: ReactNode
}

/** One box of figures under a small heading. */
export function Block({ icon: Icon, title, aside, className, children }: BlockProps) {
  // Ties the section to its heading for screen readers. A generated id keeps several blocks on one
  // page from sharing the same one.
  const headingId = useId()
  return (
    <Panel asChild className={cn('grid min-w-0 grid-cols-1 content-start gap-2.5', className)}>
      <section aria-labelledby={headingId}>
        <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1">
          <h2
            id={headingId}
            className="flex items-center gap-1.5 font-sans text-ink-soft text-xs uppercase tracking-wide"
          >
            {Icon && <Icon aria-hidden className="size-4" />}
            {title}
          </h2>
          {aside}
        </div>
        {children}
      </section>
    </Panel>
  )
}

export function SmallPrint({ children }: { children: ReactNode }) {
  return <p className="text-ink-faint text-xs">{children}</p>
}
