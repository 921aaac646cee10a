/*
 * Shows and controls the automatic Riftbound price pass. One status query supplies the settings
 * row, the record of the last run, the expansions and the recent jobs. Estimating, running and
 * saving are three separate actions: an estimate's answer is kept in local state and shown in a
 * box, while each control saves just the one setting it changes. The settings fields wait for the
 * row, and the tables below are left to Loaded.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Switch } from '@/components/ui/switch'
import {
  estimateRiftbound,
  riftboundStatusQuery,
  runRiftbound,
  saveRiftbound,
} from '@/lib/providers/sync-automation/automation-queries'
import { passStateOf } from '@/lib/providers/sync-automation/console-rules'
import { RIFTBOUND_COLUMNS, settingsIn } from '@/lib/providers/sync-automation/pass-columns'
import type { PassRecord, SetOutcome } from '@/lib/providers/sync-automation/pass-results'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import type { Column } from '../ColumnTable'
import { Loaded } from '../Loaded'
import { JobsTable } from './JobsTable'
import {
  EstimateBox,
  LastRun,
  PAGE_COUNTS,
  PassButtons,
  PassFields,
  PRICE_INTERVAL_OPTIONS,
  SET_CODE,
  SET_NAME,
} from './PassParts'
import { RiftboundExpansions } from './RiftboundExpansions'
import { Choice, Field, Fields, SyncSection } from './SyncSection'

/**
 * Columns for the sets in the last run's record. A set without a request count shows 0, but one
 * without a next page shows a dash, since 0 would read as a page number.
 */
const LAST_RUN_COLUMNS: Column<SetOutcome>[] = [
  SET_NAME,
  SET_CODE,
  { title: 'Reason', cell: (set) => <Badge>{set.reason}</Badge> },
  ...PAGE_COUNTS,
  { title: 'Req', kind: 'figure', cell: (set) => set.requests ?? 0 },
  { title: 'Next', kind: 'figure', cell: (set) => set.next_page ?? '—' },
]

/**
 * A missing flag counts as false, so a record that doesn't say whether latest sets were included
 * is titled "pinned only".
 */
const nameChoice = (includesLatest?: boolean) => (includesLatest ? 'pinned + latest' : 'pinned only')

export function RiftboundCard() {
  const status = useQuery(riftboundStatusQuery)
  // Undefined until the first estimate is answered, which keeps the box hidden. Its title uses the
  // flag inside the plan, not the current switch, so an older estimate keeps naming the choice it
  // was made with.
  const [plan, setPlan] = useState<Awaited<ReturnType<typeof estimateRiftbound.run>>>()
  const estimate = useConsoleAction(estimateRiftbound, { onAnswer: (answer) => setPlan(answer) })
  const run = useConsoleAction(runRiftbound)
  const save = useConsoleAction(saveRiftbound)
  const row = status.data?.settings
  // Turns the raw row into the settings that the shared pass parts read, by way of this game's
  // column map. It stays undefined without a row, which hides both the pill and the fields.
  const settings = row ? settingsIn(row, RIFTBOUND_COLUMNS) : undefined
  // Falls back to false while the row is loading, so the description starts with the pinned-only
  // text and may change once the row arrives.
  const includesLatest = row?.include_latest_sets ?? false
  // The cast isn't checked at run time, so fields of the record must be read as possibly missing.
  // Without a last result the record is {}, and the title below becomes "Last run details ·
  // auto_tick · pinned only".
  const record = (row?.last_result ?? {}) as PassRecord
  const choice = includesLatest
    ? 'Priority sets include pinned sets plus latest eligible sets.'
    : 'Pinned sets only. Latest sets are synced only as a fallback when nothing is pinned.'
  return (
    <SyncSection
      title="Riftbound — Scrydex (current prices)"
      state={settings && passStateOf(settings)}
      description={`${choice} No price history, no sealed, no vision.`}
      actions={
        <PassButtons
          isPaused={row?.emergency_paused ?? false}
          isRunning={run.isPending}
          onEstimate={() => estimate.mutate()}
          onRun={() => run.mutate()}
          onPause={(emergencyPaused) => save.mutate({ emergencyPaused })}
        />
      }
    >
      {settings && (
        <Fields>
          <Field label="Price interval">
            <Choice
              label="Price interval"
              value={settings.auto_sync_interval}
              options={PRICE_INTERVAL_OPTIONS}
              onChange={(priceInterval) => save.mutate({ priceInterval })}
            />
          </Field>
          <PassFields settings={settings} />
          <Field label="Include latest sets" isWide>
            <Switch
              aria-label="Include latest sets"
              label={includesLatest ? 'Pinned + latest' : 'Pinned only'}
              className="gap-2"
              checked={includesLatest}
              onChange={(event) => save.mutate({ includeLatestSets: event.target.checked })}
            />
          </Field>
        </Fields>
      )}
      {plan && (
        <EstimateBox
          title={`Estimate (${nameChoice(plan.includeLatestSets)})`}
          count={`Sets selected: ${plan.candidateSetsCount}`}
          plan={plan}
          showsReasons
        >
          <p>
            Price history: {plan.priceHistoryRequests} · Vision: {plan.visionRequests}
          </p>
        </EstimateBox>
      )}
      <LastRun
        title={`Last run details · ${record.trigger ?? 'auto_tick'} · ${nameChoice(record.include_latest_sets)}`}
        record={record}
        columns={LAST_RUN_COLUMNS}
      />
      <Loaded query={status}>
        {({ expansions, recentJobs }) => (
          <>
            <RiftboundExpansions expansions={expansions} />
            <JobsTable jobs={recentJobs} />
          </>
        )}
      </Loaded>
    </SyncSection>
  )
}
