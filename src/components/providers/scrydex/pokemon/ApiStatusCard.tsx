/*
 * Shows whether the Scrydex credentials are set, how many cards are cached, and how the last ping
 * and sync went. The details come from the status query, while the configured flag is passed in by
 * the page. StatRow draws either a value or a check mark for each entry.
 */
import { useQuery } from '@tanstack/react-query'
import { CheckIcon, XIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { statusQuery, testConnection } from '@/lib/providers/scrydex/pokemon/pokemon-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ConsoleCard } from '../../ConsoleCard'
import { Code, formatTime } from '../../cells'
import { Loaded } from '../../Loaded'

/**
 * The flag comes as a prop because the test button sits in the card's header, outside Loaded, and
 * needs it before the status data is there.
 */
export function ApiStatusCard({ configured }: { configured: boolean }) {
  // Built by the same statusQuery call as in AdminScrydexPage, so React Query can serve both from
  // one cache entry.
  const query = useQuery(statusQuery())
  const test = useConsoleAction(testConnection)
  // The latency is compared with undefined rather than tested for truth, so a ping of 0 ms still
  // shows its time. The ping and last sync lines are left out when there is nothing to report.
  return (
    <ConsoleCard
      title="API Status"
      actions={
        <Button size="sm" disabled={!configured} busy={test.isPending} onClick={() => test.mutate()}>
          Test connection
        </Button>
      }
    >
      <Loaded query={query}>
        {({ hasApiKey, hasTeamId, hasWebhookSecret, cachedCardCount, ping, lastSuccessAt }) => (
          <>
            <dl className="grid grid-cols-2 gap-2 sm:grid-cols-4">
              <StatRow label="API key" ok={hasApiKey} />
              <StatRow label="Team ID" ok={hasTeamId} />
              <StatRow label="Webhook secret" ok={hasWebhookSecret} optional />
              <StatRow label="Cached cards" value={String(cachedCardCount)} />
            </dl>
            <div className="wrap-anywhere flex flex-wrap gap-x-4 gap-y-1 text-ink-soft text-sm">
              {!configured && (
                <p>
                  Scrydex API key not configured — sync buttons run in dry-run mode and never call Scrydex.
                </p>
              )}
              {ping && (
                <p className={ping.ok ? 'text-good' : 'text-bad'}>
                  Last ping: {ping.message}
                  {ping.latencyMs !== undefined && ` · ${ping.latencyMs}ms`}
                </p>
              )}
              {lastSuccessAt && <p>Last successful sync: {formatTime(lastSuccessAt)}</p>}
            </div>
          </>
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * A row is given either ok or value. Leaving ok out differs from passing false: without it, no
 * icon appears at all.
 */
type StatRowProps = { label: string; ok?: boolean; value?: string; optional?: boolean }

/**
 * The strict comparison with false is what keeps the "missing" cross off the cached cards row,
 * where ok is undefined. An optional entry that isn't set gets a faint cross and the word
 * "optional" instead of the red one.
 */
function StatRow({ label, ok, value, optional }: StatRowProps) {
  return (
    <div className="flex flex-wrap items-center justify-between gap-x-2 rounded-sm border border-line px-2.5 py-2 text-sm">
      <dt className="text-ink-soft">{label}</dt>
      <dd className="flex items-center gap-1">
        {value !== undefined && <Code>{value}</Code>}
        {ok && <CheckIcon role="img" aria-label="set" className="size-4 text-good" />}
        {ok === false && (
          <XIcon
            role="img"
            aria-label="missing"
            className={cn('size-4', optional ? 'text-ink-faint' : 'text-bad')}
          />
        )}
        {ok === false && optional && <span className="text-2xs text-ink-faint">optional</span>}
      </dd>
    </div>
  )
}
