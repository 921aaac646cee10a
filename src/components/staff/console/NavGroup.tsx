import type { ReactNode } from 'react'

/** Tabs that belong together, under their name. */
export function NavGroup({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className="not-first:mt-4">
      <p className="text-2xs text-ink-faint uppercase tracking-widest">{label}</p>
      {children}
    </div>
  )
}
