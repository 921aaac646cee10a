import { type ReactNode, useId } from 'react'
import { cn } from '@/lib/base/cn'

type SectionProps = {
  title: ReactNode
  /** Shown at the end of the heading's line: a count, or a link, which is styled here. */
  action?: ReactNode
  className?: string
  children: ReactNode
}

/** A part of a page under its heading. */
export function Section({ title, action, className, children }: SectionProps) {
  const headingId = useId()
  return (
    <section aria-labelledby={headingId} className={cn('mt-5', className)}>
      <div className="mb-2.5 flex min-h-7 items-center justify-between gap-3">
        <h2 id={headingId}>{title}</h2>
        {action && <div className="shrink-0 text-ink-faint text-sm [&>a]:link">{action}</div>}
      </div>
      {children}
    </section>
  )
}
