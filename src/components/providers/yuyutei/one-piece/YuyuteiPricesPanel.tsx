/*
 * Puts together the One Piece price console, from the exchange rate and automatic refresh to
 * variant mapping, the set registry and sync health. Each card loads its own data, so the panel
 * passes no results between them. The overview, registry and health cards use the same
 * `setsQuery`, so they share one cache entry and change together when it is refreshed.
 */
import { useQuery } from '@tanstack/react-query'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Code } from '@/components/providers/cells'
import { Loaded } from '@/components/providers/Loaded'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { describeAutoSync, fromNow, INTERVAL_LABELS } from '@/lib/providers/yuyutei/console-texts'
import { autoSyncQuery, changeInterval, setsQuery } from '@/lib/providers/yuyutei/one-piece-queries'
import type { RegistrySet } from '@/lib/providers/yuyutei/registry.server'
import { healthyPct } from '@/lib/providers/yuyutei/set-health'
import { AutoRefresh } from '../AutoRefresh'
import { ExchangeRateCard } from '../ExchangeRateCard'
import { Metrics } from '../Metrics'
import { HealthBadge } from './HealthBadge'
import { SetRegistryCard } from './SetRegistryCard'
import { VariantMappingCard } from './VariantMappingCard'

export function YuyuteiPricesPanel() {
  return (
    <div className="grid grid-cols-1 gap-4">
      <ExchangeRateCard
        title="JPY → PHP Exchange Rate"
        note="Used by the Price Check Forex Equivalent section. PH Selling Guide multipliers (0.35 / 0.30 / 0.25) do not depend on this rate. Auto rate refreshes daily from a public exchange-rate API."
        showsLastError
      />
      <AutoRefreshCard />
      <VariantMappingCard />
      <OverviewCard />
      <SetRegistryCard />
      <SyncHealthCard />
    </div>
  )
}

function AutoRefreshCard() {
  // `mutate` is handed directly to `AutoRefresh`, so the value it reports is what `changeInterval`
  // receives.
  const change = useConsoleAction(changeInterval)
  // Either sign of a running sync, the `inProgress` flag or the `running` status, takes precedence
  // over the text from `describeAutoSync`.
  return (
    <ConsoleCard
      title="Auto Refresh One Piece Yuyutei Prices"
      note={
        <>
          Automatically syncs all active registry sets in the background. A scheduled tick runs hourly; the
          actual sync runs only when the selected interval has elapsed. Manual <b>Sync All Sets</b> remains
          available.
        </>
      }
    >
      <Loaded query={useQuery(autoSyncQuery())}>
        {(settings) => (
          <AutoRefresh
            settings={settings}
            intervalLabels={INTERVAL_LABELS}
            statusLabel={
              settings.inProgress || settings.status === 'running' ? 'Running…' : describeAutoSync(settings)
            }
            isSaving={change.isPending}
            onIntervalChange={change.mutate}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * Finds the latest sync time among the sets. Returning an empty array from `flatMap` drops the
 * sets without one: 11:00, null and 09:00 on the same day give 11:00. The times are sorted as
 * text, which matches their order in time only while they share one format and time zone.
 * `flatMap` makes a new array, so sorting doesn't reorder the cached sets. Without any times the
 * result is `undefined`.
 */
const findLastSync = (sets: RegistrySet[]) =>
  sets
    .flatMap((set) => set.last_sync_at ?? [])
    .sort()
    .at(-1)

/**
 * The health percentage is worked out from all registered sets, including the inactive ones. The
 * last sync falls back to a dash when no set has a sync time.
 */
function OverviewCard() {
  return (
    <ConsoleCard title="One Piece Registry Overview">
      <Loaded query={useQuery(setsQuery())}>
        {({ sets, totalPricesStored }) => (
          <Metrics
            values={{
              'Registered Sets': sets.length,
              'Active Sets': sets.filter((set) => set.is_active).length,
              'Last Sync': fromNow(findLastSync(sets)) ?? '—',
              'Total Prices Stored': totalPricesStored.toLocaleString(),
              'Sync Health': `${healthyPct(sets)}%`,
            }}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * Shows a badge for every set, active or not. An empty registry needs its own text, since the list
 * would otherwise render with nothing in it.
 */
function SyncHealthCard() {
  return (
    <ConsoleCard title="One Piece Sync Health">
      <Loaded query={useQuery(setsQuery())}>
        {({ sets }) =>
          sets.length === 0 ? (
            <p className="text-ink-soft text-md">No data.</p>
          ) : (
            <ul className="flex flex-wrap gap-2">
              {sets.map((set) => (
                <li key={set.id} className="flex items-center gap-2 rounded-sm bg-ground px-2.5 py-1.5">
                  <Code>{set.set_code}</Code>
                  <HealthBadge set={set} />
                </li>
              ))}
            </ul>
          )
        }
      </Loaded>
    </ConsoleCard>
  )
}
