import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'

/** An icon and a text, for the inside of a heading. */
export function IconTitle({ icon: Icon, children }: { icon: LucideIcon; children: ReactNode }) {
  return (
    <span className="flex items-center gap-2">
      <Icon aria-hidden className="size-[1.1em] shrink-0 text-gold" />
      {children}
    </span>
  )
}
