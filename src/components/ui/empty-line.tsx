import type { ReactNode } from 'react'

/** A sentence in an empty part of a page, which says what will appear there. */
export function EmptyLine({ children }: { children: ReactNode }) {
  return (
    <p className="rounded-lg border border-line border-dashed px-6 py-6 text-center text-ink-soft text-md">
      {children}
    </p>
  )
}
