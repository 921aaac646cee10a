/*
 * Draws the heading block of an insights page: the brand line, then `title` as the page's only
 * `h1` from here, then `children` as the introduction. The children end up inside a `p`, so they
 * must be inline content.
 */
import { SparklesIcon } from 'lucide-react'
import type { ReactNode } from 'react'

export function InsightsHeader({ title, children }: { title: ReactNode; children: ReactNode }) {
  return (
    <header>
      <p className="flex items-center gap-1.5 font-semibold text-gold-light text-xs uppercase tracking-wide">
        <SparklesIcon aria-hidden className="size-4" />
        Holvane Insights
      </p>
      <h1 className="mt-1 flex items-center gap-2">{title}</h1>
      <p className="mt-1 text-ink-soft text-md">{children}</p>
    </header>
  )
}
