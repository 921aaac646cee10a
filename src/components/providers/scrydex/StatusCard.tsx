/*
 * Draws the status card of a Scrydex console: whether it is configured, the last ping, the cached
 * counts and a button to test the connection. The caller owns the query and supplies the test
 * function, so the card isn't tied to one catalogue.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { CheckIcon, XIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import type { PagedRequests, ScrydexStatus } from '@/lib/providers/scrydex/paged-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ConsoleCard } from '../ConsoleCard'
import { Loaded } from '../Loaded'

type StatusCardProps = {
  query: UseQueryResult<ScrydexStatus>
  /**
   * Typed by lookup from PagedRequests, so it follows any change to that type.
   */
  testConnection: PagedRequests['testConnection']
  /** More buttons, after the connection test. */
  children?: ReactNode
}

export function StatusCard({ query, testConnection, children }: StatusCardProps) {
  const test = useConsoleAction(testConnection)
  // The same query drives the card's refresh and its contents. A missing ping draws no ping badge.
  // A failed one draws a red badge, with its message on a line of its own where long text can
  // wrap. The children sit inside the Loaded callback beside the test button, so they are drawn
  // from the same point on as the status itself.
  return (
    <ConsoleCard title="Status" refreshes={query}>
      <Loaded query={query}>
        {({ configured, ping, cachedExpansionCount, cachedCardCount, cachedPriceCount }) => (
          <>
            <div className="flex flex-wrap items-center gap-2">
              <Badge tone={configured ? 'good' : 'bad'}>{configured ? 'Configured' : 'Not configured'}</Badge>
              {ping && (
                <Badge tone={ping.ok ? 'neutral' : 'bad'}>
                  {ping.ok ? <CheckIcon aria-hidden /> : <XIcon aria-hidden />}
                  {ping.ok ? `Ping ${ping.latencyMs}ms` : 'Ping failed'}
                </Badge>
              )}
              <p className="text-ink-soft text-sm">
                Expansions: {cachedExpansionCount} · Cards: {cachedCardCount} · Prices: {cachedPriceCount}
              </p>
            </div>
            {ping?.ok === false && <p className="wrap-anywhere text-bad text-sm">{ping.message}</p>}
            <div className="flex flex-wrap gap-2">
              <Button size="sm" busy={test.isPending} onClick={() => test.mutate()}>
                Test connection
              </Button>
              {children}
            </div>
          </>
        )}
      </Loaded>
    </ConsoleCard>
  )
}
