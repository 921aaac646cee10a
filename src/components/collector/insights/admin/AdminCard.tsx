/*
 * Frames one section of the admin page as a panel with a heading, an optional line below it and
 * the content. The title also names the section for screen readers.
 */
import type { ReactNode } from 'react'
import { Panel } from '@/components/ui/panel'

export function AdminCard({ title, line, children }: { title: string; line?: string; children: ReactNode }) {
  return (
    <Panel asChild className="grid grid-cols-1 content-start gap-3">
      <section aria-label={title}>
        <div>
          <h2>{title}</h2>
          {line && <p className="text-ink-faint text-sm">{line}</p>}
        </div>
        {children}
      </section>
    </Panel>
  )
}
