/*
 * Turns sync settings and results into what the consoles display: a state for the status pill,
 * notices after a run, and the lane of a job. The functions are pure apart from the default clock
 * in `passStateOf`, so they can be tested without a server.
 */
import type { Tables } from '@/lib/backend/database-types'
import { parseSummary } from '../lenient-readers'
import type { Notice } from '../use-console-action'
import type { GundamSyncAllResult } from '../yuyutei/sync-all.server'
import type { PassSettings } from './pass-columns'
import type { AutoTickResult, PassRun } from './pass-results'
import { isPassRunning } from './pass-rules'

export type SyncState = 'enabled' | 'paused' | 'running' | 'error' | 'off'

/**
 * Returns the state that a sync's status pill shows. Callers pass only the details that the pill should
 * depend on.
 */
export function stateOf(facts: {
  paused?: boolean
  running: boolean
  error?: string | null
  interval: string
}): SyncState {
  // The order sets the precedence. A paused sync shows as paused even while a pass is still
  // running, and an error left by an earlier pass is hidden during a new one.
  if (facts.paused) return 'paused'
  if (facts.running) return 'running'
  if (facts.error) return 'error'
  return facts.interval === 'off' ? 'off' : 'enabled'
}

export const passStateOf = (settings: PassSettings, now = Date.now()) =>
  stateOf({
    paused: settings.emergency_paused,
    running: isPassRunning(settings, now),
    error: settings.last_error,
    interval: settings.auto_sync_interval,
  })

export function reportGundamRun({ setsProcessed, setsFailed, results }: GundamSyncAllResult): Notice[] {
  const failed = results.find((set) => !set.ok)
  if (!failed) return [['success', `Synced ${setsProcessed} sets`]]
  const reason = `${failed.setCode}: ${failed.error ?? 'failed'}`
  // Here `setsProcessed` includes the failed sets, so equal numbers mean that none succeeded. With
  // 3 processed and 2 failed, the warning says "Synced 1 of 3 sets".
  if (setsFailed === setsProcessed) return [['error', reason]]
  return [['warning', `Synced ${setsProcessed - setsFailed} of ${setsProcessed} sets · ${reason}`]]
}

/** Reports a pass. One that did not run, or in which every set failed, is an error. */
export function reportPass(result: AutoTickResult, describe: (run: PassRun) => string): Notice[] {
  // Skip reasons are identifiers, so "daily_cap_reached" is shown as "Not run: daily cap reached".
  if (!result.ran) return [['error', `Not run: ${result.reason.replaceAll('_', ' ')}`]]
  const [firstError] = result.errors
  if (!firstError) return [['success', describe(result)]]
  // Unlike in a Gundam run, `setsProcessed` leaves out failed sets here, so zero together with an
  // error means that nothing succeeded.
  if (result.setsProcessed === 0) return [['error', firstError]]
  return [['warning', `${describe(result)} · ${result.errors.length} failed: ${firstError}`]]
}

export function describeRiftboundRun({ setsProcessed, pricesImported, sets }: PassRun) {
  const [pinned, latest] = ['pinned', 'latest'].map(
    (reason) => sets.filter((set) => set.reason === reason).length,
  )
  // With 2 pinned and 1 latest the text is " (2 pinned, 1 latest)", with 2 pinned alone " (2
  // pinned)", and with neither it stays empty.
  const onlyPinned = pinned ? ` (${pinned} pinned)` : ''
  const reasons = latest ? ` (${pinned} pinned, ${latest} latest)` : onlyPinned
  return `Sync done: ${setsProcessed} ${setsProcessed === 1 ? 'set' : 'sets'}${reasons}, ${pricesImported} prices`
}

export type SyncJob = Tables<'riftbound_scrydex_sync_jobs'>

const JOB_LANES: Record<string, string> = {
  auto_priority_prices: 'priority',
  auto_older_prices: 'older',
  manual_expansion_prices: 'manual',
}

/**
 * The lane recorded in the job's summary wins. Otherwise the job type decides, and a type missing
 * from the table gives undefined.
 */
export const laneOfJob = (job: SyncJob) => parseSummary(job.raw_summary).lane ?? JOB_LANES[job.job_type]
