import type { ReactNode } from 'react'

/** Says in a sentence what a part of a page will hold. */
export function EmptyLine({ children }: { children: ReactNode }) {
  return (
    <p className="rounded-lg border border-line border-dashed px-6 py-6 text-center text-ink-soft text-md">
      {children}
    </p>
  )
}
