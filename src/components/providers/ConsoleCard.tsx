/*
 * Lays out one titled section of a console page, with optional action buttons, a note and the
 * content below. Given a query, it also shows a refresh button that is disabled and spins for as
 * long as that query is fetching, background refetches included.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { RefreshCwIcon } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'

type ConsoleCardProps = {
  title: string
  note?: ReactNode
  /** Buttons beside the title. */
  actions?: ReactNode
  /** A query for which the card gets a refresh button. */
  refreshes?: UseQueryResult
  /**
   * Rendered whatever the state of the refreshed query, so loading and error display is up to the
   * content, for example through Loaded.
   */
  children: ReactNode
}

export function ConsoleCard({ title, note, actions, refreshes, children }: ConsoleCardProps) {
  // An id per card instance keeps each section tied to its own heading when a page shows several
  // cards.
  const headingId = useId()
  return (
    <Panel asChild className="grid grid-cols-1 gap-3">
      <section aria-labelledby={headingId}>
        <div className="flex flex-wrap items-center justify-between gap-2">
          <h2 id={headingId}>{title}</h2>
          {actions && <div className="flex flex-wrap gap-2">{actions}</div>}
          {refreshes && (
            <IconButton
              label={`Refresh ${title}`}
              className="-m-2"
              disabled={refreshes.isFetching}
              onClick={() => refreshes.refetch()}
            >
              <RefreshCwIcon className={cn(refreshes.isFetching && 'animate-spin')} />
            </IconButton>
          )}
        </div>
        {note && <p className="-mt-1.5 text-ink-soft text-sm">{note}</p>}
        {children}
      </section>
    </Panel>
  )
}
