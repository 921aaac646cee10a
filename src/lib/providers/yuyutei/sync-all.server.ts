import { failureMessage } from '@/lib/base/message-of'
import { evaluateAllPriceAlerts } from '@/lib/discovery/price-alerts/price-alerts.server'
import { clampSetsPerRun, isSyncLocked } from './auto-sync'
import {
  acquireSyncLock,
  readAutoSyncSettings,
  readGundamSetsPerRun,
  releaseSyncLock,
} from './auto-sync.server'
import { GUNDAM_SHOP, ONE_PIECE_SHOP, type ShopGame } from './games'
import { readActiveSets } from './registry.server'
import { runSyncForSet } from './set-sync.server'
import { NO_COUNTS, type SetSyncResult } from './sync-run'

type SyncedSet = SetSyncResult & { setCode: string; hasThrown?: true }

/**
 * Syncs the active sets, or the `limit` sets that have waited longest, in the order of their codes. If one
 * fails, the others are still synced.
 */
export async function syncActiveSets(game: ShopGame, userId: string | null, limit = Infinity) {
  const active = await readActiveSets(game)
  const chosen = active.slice(0, limit).sort((a, b) => a.set_code.localeCompare(b.set_code, 'en'))
  const synced: SyncedSet[] = []
  for (const { set_code: setCode, yuyutei_url: url } of chosen) {
    try {
      synced.push({ setCode, ...(await runSyncForSet(game, { setCode, url, userId })) })
    } catch (thrown) {
      const error = failureMessage(thrown, 'unknown error')
      synced.push({ setCode, ...NO_COUNTS, ok: false, error, elapsedMs: 0, hasThrown: true })
    }
  }
  const total = (count: 'imported' | 'unmatched' | 'failed' | 'cardsFound') =>
    synced.reduce((sum, set) => sum + set[count], 0)
  return { synced, total, truncated: active.length > limit }
}

/**
 * Syncs all active One Piece sets, then checks the collectors' alerts. Takes no lock, since concurrent syncs
 * end with the same rows.
 */
export async function syncAllOnePieceSets(userId: string) {
  const start = Date.now()
  const { synced, total } = await syncActiveSets(ONE_PIECE_SHOP, userId)
  await evaluateAllPriceAlerts()
  return {
    ok: true,
    setsSynced: synced.length,
    totalImported: total('imported'),
    totalUnmatched: total('unmatched'),
    totalFailed: total('failed'),
    elapsedMs: Date.now() - start,
    results: synced.map(({ setCode, ok, imported, unmatched, failed, error }) => ({
      setCode,
      ok,
      imported,
      unmatched,
      failed,
      error,
    })),
  }
}

export type YuyuteiSyncAllResult = Awaited<ReturnType<typeof syncAllOnePieceSets>>

/**
 * Syncs as many Gundam sets as one run may take. The caller must hold the lock. A set also counts as failed
 * if the database rejected some of its rows.
 */
export async function runSyncAllInternal({
  userId,
  limit,
}: {
  userId: string | null
  limit?: number | null
}) {
  const start = Date.now()
  const limitApplied = clampSetsPerRun(limit ?? (await readGundamSetsPerRun()))
  const { synced, total, truncated } = await syncActiveSets(GUNDAM_SHOP, userId, limitApplied)
  const results = synced.map(({ setCode, ok, imported, cardsFound, failed, error }) => ({
    setCode,
    ok: ok && failed === 0,
    imported,
    tilesFound: cardsFound,
    failed,
    error,
  }))
  const setsSucceeded = results.filter((set) => set.ok).length
  return {
    ok: true,
    setsProcessed: results.length,
    setsSucceeded,
    setsFailed: results.length - setsSucceeded,
    totalImported: total('imported'),
    totalFailed: total('failed'),
    totalTiles: total('cardsFound'),
    elapsedMs: Date.now() - start,
    truncated,
    limitApplied,
    results,
  }
}

export type GundamSyncAllResult = Awaited<ReturnType<typeof runSyncAllInternal>>

export function describeFirstFailure({ results }: GundamSyncAllResult): string | null {
  const set = results.find(({ ok }) => !ok)
  return set ? `${set.setCode}: ${set.error ?? 'failed'}` : null
}

/** Syncs Gundam sets for an admin. This also counts as the automatic run, and so postpones the next one. */
export async function syncAllGundamSets(userId: string, limit?: number): Promise<GundamSyncAllResult> {
  const settings = await readAutoSyncSettings(GUNDAM_SHOP)
  if (isSyncLocked(settings, Date.now())) {
    throw new Error('A Gundam sync is already running. Please wait until it finishes.')
  }
  const lock = await acquireSyncLock(GUNDAM_SHOP)
  if (!lock) throw new Error('Could not acquire sync lock. Try again in a moment.')

  let runError: string | null = null
  try {
    const batch = await runSyncAllInternal({ userId, limit })
    runError = describeFirstFailure(batch)
    return batch
  } catch (error) {
    runError = failureMessage(error, 'unknown error')
    throw error
  } finally {
    // The interval may have changed during the sync. Even if it can't be read, the lock must be released.
    const { interval } = await readAutoSyncSettings(GUNDAM_SHOP).catch(() => settings)
    await releaseSyncLock(lock, interval, runError)
  }
}
