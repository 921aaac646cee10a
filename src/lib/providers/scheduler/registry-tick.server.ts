/*
 * Runs the scheduled shop syncs, one game per tick. `runRegistryTick` holds the shared course: it
 * reads the game's settings, leaves with a reason if no sync is due or possible, takes the lock,
 * syncs, and releases the lock. The games differ in the `sync` function they pass in, which
 * reduces its outcome to the same counts and one error text, and in whether anything follows the
 * release.
 */
import { failureMessage } from '@/lib/base/message-of'
import { evaluateAllPriceAlerts } from '@/lib/discovery/price-alerts/price-alerts.server'
import { INTERVAL_HOURS, isSyncLocked } from '../yuyutei/auto-sync'
import { acquireSyncLock, readAutoSyncSettings, releaseSyncLock } from '../yuyutei/auto-sync.server'
import { GUNDAM_SHOP, ONE_PIECE_SHOP, type ShopGame } from '../yuyutei/games'
import { describeFirstFailure, runSyncAllInternal, syncActiveSets } from '../yuyutei/sync-all.server'

type Counts = { setsSynced: number; totalImported: number; totalFailed: number }
type RegistryRun = Counts & { error: string | null }

export type RegistrySyncTickResult =
  | { ran: false; reason: 'disabled' | 'already_running' | 'not_due' | 'lock_failed' }
  | ({ ran: true; alertsTriggered?: number; elapsedMs: number } & Counts)

/** Syncs every active One Piece set, then checks the collectors' alerts against the new prices. */
export const runAutoSyncTick = () => runRegistryTick(ONE_PIECE_SHOP, syncOnePiece, evaluateAlerts)

/** Syncs the Gundam sets that have waited longest, under the same lock as the admins' "Sync All". */
export const runGundamAutoSyncTick = () => runRegistryTick(GUNDAM_SHOP, syncGundam)

async function runRegistryTick(
  game: ShopGame,
  sync: () => Promise<RegistryRun>,
  afterRelease?: () => Promise<{ alertsTriggered: number }>,
): Promise<RegistrySyncTickResult> {
  const start = Date.now()
  const settings = await readAutoSyncSettings(game)
  if (!INTERVAL_HOURS.has(settings.interval)) return { ran: false, reason: 'disabled' }
  if (isSyncLocked(settings, start)) return { ran: false, reason: 'already_running' }
  // Without a planned time, `Date.parse('')` is `NaN`, the comparison is false, and the sync
  // counts as due.
  if (Date.parse(settings.nextAutoSyncAt ?? '') > start) return { ran: false, reason: 'not_due' }
  const lock = await acquireSyncLock(game, settings)
  if (!lock) return { ran: false, reason: 'lock_failed' }

  // A thrown error becomes a run with zero counts, so that the lock is still released below.
  const { error, ...counts } = await sync().catch((thrown) => ({
    setsSynced: 0,
    totalImported: 0,
    totalFailed: 0,
    error: failureMessage(thrown, 'unknown error'),
  }))
  if (error) console.error(`${game.logPrefix} the automatic sync had errors: ${error}`)
  // The lock is released before the alerts are checked, so a slow check doesn't hold it.
  await releaseSyncLock(lock, settings.interval, error)
  return { ran: true, ...counts, ...(await afterRelease?.()), elapsedMs: Date.now() - start }
}

async function syncOnePiece(): Promise<RegistryRun> {
  const { synced, total } = await syncActiveSets(ONE_PIECE_SHOP, null)
  // A set that threw counts as one failure and not as synced. If 1 of 10 sets threw and the others
  // had 3 failures, that gives 9 synced and 4 failed.
  const thrown = synced.filter((set) => set.hasThrown).length
  // Only the last failed set is named, whether it threw or just reported a failure.
  const lastFailed = synced.filter((set) => !set.ok).at(-1)
  return {
    setsSynced: synced.length - thrown,
    totalImported: total('imported'),
    totalFailed: total('failed') + thrown,
    error: lastFailed ? `${lastFailed.setCode}: ${lastFailed.error ?? 'unknown'}` : null,
  }
}

async function syncGundam(): Promise<RegistryRun> {
  const batch = await runSyncAllInternal({ userId: null })
  const { setsProcessed, totalImported, totalFailed } = batch
  return { setsSynced: setsProcessed, totalImported, totalFailed, error: describeFirstFailure(batch) }
}

/**
 * An error here is logged and gives 0 alerts, so the tick can still report the finished sync.
 */
async function evaluateAlerts() {
  try {
    return { alertsTriggered: (await evaluateAllPriceAlerts()).triggered }
  } catch (error) {
    console.error('[yuyutei-auto-sync] alert eval failed', failureMessage(error, String(error)))
    return { alertsTriggered: 0 }
  }
}
