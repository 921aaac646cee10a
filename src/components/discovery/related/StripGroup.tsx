import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'

type StripGroupProps = {
  title: string
  icon: LucideIcon
  caption?: string
  /** Shown while all strips are hidden. */
  emptyHint: string
  children: ReactNode
}

/** A band from edge to edge around strips that belong together. */
export function StripGroup({ title, icon: Icon, caption, emptyHint, children }: StripGroupProps) {
  return (
    <div className="-mx-4 mt-7 border-line/60 border-y bg-black/14 p-4 md:rounded-lg md:border-x [&>section]:mt-4">
      <div className="flex flex-wrap items-center justify-between gap-x-3">
        <h2 className="flex items-center gap-2 font-sans text-gold-light text-sm">
          <Icon aria-hidden className="size-4" />
          {title}
        </h2>
        {caption && <p className="text-ink-faint text-xs">{caption}</p>}
      </div>
      <p className="mt-1.5 hidden text-ink-soft text-sm last:block">{emptyHint}</p>
      {children}
    </div>
  )
}
