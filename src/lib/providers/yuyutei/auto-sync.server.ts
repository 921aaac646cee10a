import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import {
  type AutoSyncInterval,
  type AutoSyncSettingsView,
  computeNextAutoSync,
  DEFAULT_SETS_PER_RUN,
  LOCK_LIFETIME,
} from './auto-sync'
import type { ShopGame } from './games'

/** Both tables have the columns of the automatic sync; only Gundam's has `max_sets_per_run`. */
const settingsOf = (game: ShopGame) => supabaseAdmin.from(game.settingsTable as 'gundam_yuyutei_settings')

/** Reads a game's settings. A missing row means "off". Throws if the row can't be read. */
export async function readAutoSyncSettings(game: ShopGame): Promise<AutoSyncSettingsView> {
  const { data: row } = await settingsOf(game).select('*').eq('id', true).maybeSingle().throwOnError()
  return {
    interval: row?.auto_sync_interval ?? 'off',
    inProgress: row?.auto_sync_in_progress ?? false,
    startedAt: row?.auto_sync_started_at ?? null,
    lastAutoSyncAt: row?.last_auto_sync_at ?? null,
    nextAutoSyncAt: row?.next_auto_sync_at ?? null,
    status: row?.auto_sync_status ?? null,
    lastError: row?.last_auto_sync_error ?? null,
  }
}

export async function readGundamSetsPerRun(): Promise<number> {
  const { data: row } = await supabaseAdmin
    .from('gundam_yuyutei_settings')
    .select('max_sets_per_run')
    .eq('id', true)
    .maybeSingle()
    .throwOnError()
  return row?.max_sets_per_run ?? DEFAULT_SETS_PER_RUN
}

/** Saves only the given settings. An interval reschedules the next run from now, even if it is unchanged. */
export async function updateAutoSyncSettings(
  game: ShopGame,
  { interval, maxSetsPerRun }: { interval?: AutoSyncInterval; maxSetsPerRun?: number },
  userId: string,
) {
  const nextAutoSyncAt = computeNextAutoSync(interval ?? null)
  await settingsOf(game)
    .update({
      ...(interval && { auto_sync_interval: interval, next_auto_sync_at: nextAutoSyncAt }),
      ...(maxSetsPerRun && { max_sets_per_run: maxSetsPerRun }),
      updated_at: new Date().toISOString(),
      updated_by: userId,
    })
    .eq('id', true)
    .throwOnError()
  return { nextAutoSyncAt }
}

/** A run's lock. `startedAt` distinguishes it from the lock of a later run that has taken over. */
export type SyncLock = { game: ShopGame; startedAt: string }

/**
 * Takes the lock. Returns null if another run holds it, or has finished since the caller read `seen`. The
 * check and the write are one statement, so only one of two concurrent callers gets the lock.
 */
export async function acquireSyncLock(game: ShopGame, seen?: AutoSyncSettingsView): Promise<SyncLock | null> {
  const now = Date.now()
  const startedAt = new Date(now).toISOString()
  const staleSince = new Date(now - LOCK_LIFETIME).toISOString()
  const taking = settingsOf(game)
    .update(
      { auto_sync_in_progress: true, auto_sync_started_at: startedAt, auto_sync_status: 'running' },
      { count: 'exact' },
    )
    .eq('id', true)
    .or(`auto_sync_in_progress.is.false,auto_sync_started_at.is.null,auto_sync_started_at.lte.${staleSince}`)
  if (seen) taking.filter('last_auto_sync_at', seen.lastAutoSyncAt ? 'eq' : 'is', seen.lastAutoSyncAt)
  const { count, error } = await taking
  if (error) console.error(`${game.logPrefix} the lock cannot be taken:`, error.message)
  return count ? { game, startedAt } : null
}

/**
 * Releases the lock and schedules the next run, unless another run has taken over the lock. If this fails,
 * the lock expires.
 */
export async function releaseSyncLock(
  { game, startedAt }: SyncLock,
  interval: string | null,
  runError: string | null,
) {
  const now = Date.now()
  const { error } = await settingsOf(game)
    .update({
      auto_sync_in_progress: false,
      auto_sync_started_at: null,
      last_auto_sync_at: new Date(now).toISOString(),
      next_auto_sync_at: computeNextAutoSync(interval, now),
      auto_sync_status: runError ? 'partial' : 'success',
      last_auto_sync_error: runError,
    })
    .eq('id', true)
    .eq('auto_sync_started_at', startedAt)
  if (error) console.error(`${game.logPrefix} the lock was not released:`, error.message)
}
