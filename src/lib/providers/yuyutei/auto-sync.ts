import { HOUR, MINUTE } from '@/lib/base/time-units'

export const AUTO_SYNC_INTERVALS = ['off', '6h', '12h', '24h'] as const
export type AutoSyncInterval = (typeof AUTO_SYNC_INTERVALS)[number]

export const INTERVAL_HOURS: ReadonlyMap<string, number> = new Map([
  ['6h', 6],
  ['12h', 12],
  ['24h', 24],
])

/** How long a run can hold the lock. After that, it is assumed to have died. */
export const LOCK_LIFETIME = 30 * MINUTE

export const INTERRUPTED = 'Interrupted'

export const DEFAULT_SETS_PER_RUN = 10
export const MAX_SETS_PER_RUN = 50

export type AutoSyncSettingsView = {
  interval: string
  /** As stored, even if the lock has expired. */
  inProgress: boolean
  startedAt: string | null
  lastAutoSyncAt: string | null
  nextAutoSyncAt: string | null
  status: string | null
  lastError: string | null
}

/** Returns null for an interval without hours, such as "off". */
export function computeNextAutoSync(interval: string | null, from = Date.now()): string | null {
  const hours = INTERVAL_HOURS.get(interval ?? 'off')
  return hours ? new Date(from + hours * HOUR).toISOString() : null
}

export function isSyncLocked({ inProgress, startedAt }: AutoSyncSettingsView, now: number): boolean {
  return inProgress && startedAt !== null && now - Date.parse(startedAt) < LOCK_LIFETIME
}

/** Marks a run that died with its server as failed. */
export const withoutDeadRun = <Settings extends AutoSyncSettingsView>(settings: Settings): Settings =>
  settings.inProgress && !isSyncLocked(settings, Date.now())
    ? { ...settings, inProgress: false, status: 'partial', lastError: INTERRUPTED }
    : settings

export const clampSetsPerRun = (count: number) => Math.min(MAX_SETS_PER_RUN, Math.max(1, count))
