/*
 * Holds the building blocks of a sync section: control buttons, setting fields, an estimate box,
 * table columns and the result of the last run. They keep no state and start no request. The
 * calling section passes in settings, plans and records, and receives clicks through callbacks.
 * The columns are exported one by one, so that each section can put together its own table.
 */
import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import type { PassSettings } from '@/lib/providers/sync-automation/pass-columns'
import type { PassRecord, planSets, SetOutcome } from '@/lib/providers/sync-automation/pass-results'
import { isBackingOff } from '@/lib/providers/sync-automation/pass-rules'
import type { PRICE_INTERVAL } from '@/lib/sync-automation-shared'
import { type Column, ColumnTable } from '../ColumnTable'
import { formatTime } from '../cells'
import { FactBox } from '../FactBox'
import { Field } from './SyncSection'

// Components that the Pokémon lanes and Riftbound share.

export const PRICE_INTERVAL_OPTIONS: [(typeof PRICE_INTERVAL)[number], string][] = [
  ['off', 'Off'],
  ['12h', 'Every 12h'],
  ['daily', 'Daily'],
  ['3d', 'Every 3 days'],
  ['7d', 'Every 7 days'],
]

/**
 * The caller owns the actions and their pending state; the buttons only report clicks.
 */
type PassButtonsProps = {
  isPaused: boolean
  isRunning: boolean
  /**
   * Counts as true when left out. It blocks only "Run now", so an estimate and the pause switch
   * stay available when there is nothing to run.
   */
  canRun?: boolean
  onEstimate: () => void
  onRun: () => void
  /**
   * Receives the state to switch to, not the current one: while paused, a click on "Resume" calls
   * it with false.
   */
  onPause: (isPaused: boolean) => void
}

export function PassButtons({
  isPaused,
  isRunning,
  canRun = true,
  onEstimate,
  onRun,
  onPause,
}: PassButtonsProps) {
  return (
    <>
      <Button size="sm" onClick={onEstimate}>
        Dry-run estimate
      </Button>
      <Button size="sm" variant="ghost" busy={isRunning} disabled={!canRun} onClick={onRun}>
        Run now
      </Button>
      <Button size="sm" variant={isPaused ? 'main' : 'plain'} onClick={() => onPause(!isPaused)}>
        {isPaused ? 'Resume' : 'Emergency pause'}
      </Button>
    </>
  )
}

export function PassFields({ settings }: { settings: PassSettings }) {
  // Needs both a planned time and a back-off. Without a planned time the value goes to
  // `formatTime` as usual; with both, the text replaces the time, because that time would suggest
  // a run that the back-off holds back.
  const hasStopped = settings.next_auto_sync_at && isBackingOff(settings)
  return (
    <>
      <Field label="Last run" value={formatTime(settings.last_auto_sync_at)} />
      <Field
        label="Next run"
        value={hasStopped ? 'Stopped until "Run now" works' : formatTime(settings.next_auto_sync_at)}
      />
      <Field label="Daily cap" value={`${settings.requests_today} / ${settings.daily_request_cap}`} />
      <Field label="Max sets / run" value={settings.max_requests_per_run} />
      <Field label="Max cards / run" value={settings.max_cards_per_run} />
      <Field label="Consecutive failures" value={settings.consecutive_failures} />
      <Field label="Last error" value={settings.last_error} />
    </>
  )
}

/**
 * `count` is a finished sentence from the caller, so this box needs no knowledge of how the sets
 * were counted.
 */
type EstimateBoxProps = {
  title: string
  count: string
  /**
   * Follows the return type of `planSets`. The import is type-only, so none of the planner's code
   * is loaded through it.
   */
  plan: ReturnType<typeof planSets>
  /**
   * Limits the list, not the totals: 20 shows at most the first 20 sets, while the estimates still
   * cover the whole plan. Left out, `slice` gets undefined as its end and the full list is shown.
   */
  mostListed?: number
  showsReasons?: boolean
  /**
   * Appears between the totals and the list of sets.
   */
  children?: ReactNode
}

/**
 * The count has the role "status", so a screen reader can announce it when it changes without
 * moving the focus.
 */
export function EstimateBox({ title, count, plan, mostListed, showsReasons, children }: EstimateBoxProps) {
  return (
    <FactBox title={title}>
      <p role="status">{count}</p>
      <p>
        Est. requests: {plan.estimatedRequests} · Est. credits: {plan.estimatedCredits}
      </p>
      {children}
      {plan.selectedSets.slice(0, mostListed).map((set) => (
        <p key={set.expansion_id}>
          • {set.name ?? set.expansion_id} · next page {set.next_page}
          {set.total_pages && ` / ${set.total_pages}`}
          {showsReasons && (
            <>
              {' · '}
              <Badge>{set.reason}</Badge>
            </>
          )}
        </p>
      ))}
    </FactBox>
  )
}

/**
 * The row type names only the fields that the cell reads, so the column fits any table whose rows
 * have them, be they listed sets or outcomes of a run.
 */
export const SET_NAME: Column<{ name: string | null; expansion_id: string }> = {
  title: 'Set',
  kind: 'prose',
  cell: (set) => set.name ?? set.expansion_id,
}

/**
 * `code` may be missing from the row type altogether, not just null; in both cases the id is
 * shown.
 */
export const SET_CODE: Column<{ code?: string | null; expansion_id: string }> = {
  title: 'Code',
  cell: (set) => set.code ?? set.expansion_id,
}

export const RELEASED: Column<{ release_date: string | null }> = {
  title: 'Released',
  cell: (set) => set.release_date ?? '—',
}

export const PAGE_COUNTS: Column<SetOutcome>[] = [
  {
    title: 'Page',
    // Page 2 of 5 reads "2 / 5", and with a page size of 100 and a total of 412 the tooltip reads
    // "page size 100 · 412 total". An unknown page count shows "?", and a total of 0 or none is
    // left out.
    cell: (set) => (
      <span
        title={`page size ${set.page_size_effective ?? '—'}${set.total_count ? ` · ${set.total_count} total` : ''}`}
      >
        {set.page_fetched ?? '—'} / {set.total_pages ?? '?'}
      </span>
    ),
  },
  { title: 'Cards', kind: 'figure', cell: (set) => set.cards_processed ?? 0 },
  { title: 'Prices', kind: 'figure', cell: (set) => set.prices_updated ?? 0 },
]

/**
 * Any status other than "ok" is drawn as bad, so a new kind of success would need its own case
 * here. The error text is passed as the title of the badge.
 */
const OUTCOME: Column<SetOutcome> = {
  title: 'Status',
  cell: ({ status, error }) => (
    <Badge tone={status === 'ok' ? 'good' : 'bad'} title={error}>
      {status}
    </Badge>
  ),
}

type LastRunProps = { title: string; record: PassRecord; columns: Column<SetOutcome>[] }

/** The sets that the last pass tried to import. Hidden if there are none. The status column comes last. */
export function LastRun({ title, record, columns }: LastRunProps) {
  // Covers both a record without a list and one with an empty list, so a caller can pass `{}` for
  // a lane that has never run.
  if (!record.sets?.length) return null
  return (
    <div>
      <div className="flex flex-wrap items-baseline justify-between gap-x-3">
        <h3 className="font-semibold text-md">{title}</h3>
        <p className="text-ink-soft text-sm">
          {record.sets_processed ?? 0} sets · {record.prices_imported ?? 0} prices ·{' '}
          {record.requests_made ?? 0} req
        </p>
      </div>
      <ColumnTable
        label={title}
        columns={[...columns, OUTCOME]}
        rows={record.sets}
        keyOf={(set) => set.expansion_id}
      />
    </div>
  )
}
