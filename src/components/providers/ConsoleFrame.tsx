import { Link } from '@tanstack/react-router'
import { ArrowLeftIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/components/ui/button'

type ConsoleFrameProps = {
  title: ReactNode
  /** Shown next to the title. */
  badge?: ReactNode
  intro?: string
  backLabel?: string
  children: ReactNode
}

/** The frame of a page under the console: a link back, the title, and the page's cards in one column. */
export function ConsoleFrame({ title, badge, intro, backLabel = 'Admin', children }: ConsoleFrameProps) {
  return (
    <div className="grid grid-cols-1 gap-4">
      <header>
        <Button size="sm" asChild>
          <Link to="/admin">
            <ArrowLeftIcon aria-hidden />
            {backLabel}
          </Link>
        </Button>
        <div className="mt-4 flex flex-wrap items-center gap-x-3 gap-y-1">
          <h1>{title}</h1>
          {badge}
        </div>
        {intro && <p className="mt-1 text-ink-soft text-md">{intro}</p>}
      </header>
      {children}
    </div>
  )
}
