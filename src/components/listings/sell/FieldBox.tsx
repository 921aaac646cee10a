import type { ReactNode } from 'react'
import { Panel } from '@/components/ui/panel'

/** Questions that belong together, under their heading. */
export function FieldBox({ title, children }: { title: string; children: ReactNode }) {
  return (
    <Panel asChild className="grid min-w-0 grid-cols-1 gap-4">
      <fieldset aria-label={title}>
        <h3>{title}</h3>
        {children}
      </fieldset>
    </Panel>
  )
}
