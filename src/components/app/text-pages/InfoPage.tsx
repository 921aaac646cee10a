import type { ReactNode } from 'react'

/** A page of text: one column, narrow enough to read comfortably. */
export function InfoPage({ title, lead, children }: { title: ReactNode; lead: string; children: ReactNode }) {
  return (
    <article className="mx-auto max-w-prose">
      <h1>{title}</h1>
      <p className="mt-2 text-ink-soft">{lead}</p>
      {children}
    </article>
  )
}

/** The footer of a text page, with links to related pages. */
export function InfoFooter({ children }: { children: ReactNode }) {
  return (
    <footer className="mt-8 flex flex-wrap items-center justify-between gap-x-6 border-line/60 border-t pt-2 text-ink-faint text-sm">
      <span className="py-2">Holvane Marketplace</span>
      <RelatedPages>{children}</RelatedPages>
    </footer>
  )
}

export function RelatedPages({ children }: { children: ReactNode }) {
  return (
    <nav
      aria-label="Related pages"
      className="-mx-2.5 flex flex-wrap font-semibold text-gold text-sm [&>a]:flex [&>a]:min-h-11 [&>a]:items-center [&>a]:px-2.5"
    >
      {children}
    </nav>
  )
}
