import { type ReactNode, useId } from 'react'
import { cn } from '@/lib/base/cn'

/** A few lines of details inside a card, such as an estimate or the result of the last run. */
export function FactBox({
  title,
  className,
  children,
}: {
  title: string
  className?: string
  children: ReactNode
}) {
  const headingId = useId()
  return (
    <section
      aria-labelledby={headingId}
      className={cn(
        'wrap-anywhere grid grid-cols-1 gap-1 rounded-sm bg-ground p-3 text-ink-soft text-sm',
        className,
      )}
    >
      <h3 id={headingId} className="font-semibold text-ink text-md">
        {title}
      </h3>
      {children}
    </section>
  )
}

export function Fact({ label, children }: { label: string; children: ReactNode }) {
  return (
    <p>
      {label}: <span className="text-ink">{children}</span>
    </p>
  )
}
