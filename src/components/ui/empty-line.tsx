import type { ReactNode } from 'react'

/** A boxed sentence for an empty list or section. */
export function EmptyLine({ children }: { children: ReactNode }) {
  return (
    <p className="rounded-lg border border-line border-dashed px-6 py-6 text-center text-ink-soft text-md">
      {children}
    </p>
  )
}
