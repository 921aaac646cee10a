import type { Tables } from '@/lib/backend/database-types'
import { parseSummary } from '../lenient-readers'
import type { Notice } from '../use-console-action'
import type { PassSettings } from './pass-columns'
import type { AutoTickResult, PassRun } from './pass-results'

export type SyncState = 'enabled' | 'paused' | 'running' | 'error' | 'off'

/** Each card names only the facts that its pill goes by. */
export function stateOf(facts: {
  paused?: boolean
  running: boolean
  error?: string | null
  interval: string
}): SyncState {
  if (facts.paused) return 'paused'
  if (facts.running) return 'running'
  if (facts.error) return 'error'
  return facts.interval === 'off' ? 'off' : 'enabled'
}

export const passStateOf = (settings: PassSettings) =>
  stateOf({
    paused: settings.emergency_paused,
    running: settings.auto_sync_in_progress,
    error: settings.last_error,
    interval: settings.auto_sync_interval,
  })

/** A pass that was refused, or got no set through, is no success. */
export function reportPass(result: AutoTickResult, describe: (run: PassRun) => string): Notice[] {
  if (!result.ran) return [['error', `Not run: ${result.reason.replaceAll('_', ' ')}`]]
  const [firstError] = result.errors
  return [firstError && result.setsProcessed === 0 ? ['error', firstError] : ['success', describe(result)]]
}

export function describeRiftboundRun({ setsProcessed, pricesImported, sets }: PassRun) {
  const [pinned, latest] = ['pinned', 'latest'].map(
    (reason) => sets.filter((set) => set.reason === reason).length,
  )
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

export const laneOfJob = (job: SyncJob) => parseSummary(job.raw_summary).lane ?? JOB_LANES[job.job_type]
