import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { computeNextRun, todayIso } from '@/lib/sync-automation-shared'
import { LOCK_LIFETIME } from '../yuyutei/auto-sync'
import type { PricePass } from './page-step.server'
import { type PassSettings, toStored } from './pass-columns'

const updateSettings = ({ game, columns }: PricePass, values: Partial<PassSettings>, more?: object) =>
  supabaseAdmin
    .from(`${game.key}_scrydex_settings` as 'pokemon_scrydex_settings')
    .update({ ...toStored(values, columns), ...more }, { count: 'exact' })
    .eq('id', true)

export type SettingsChange = {
  interval?: string
  maxCardsPerRun?: number
  maxRequestsPerRun?: number
  dailyRequestCap?: number
  emergencyPaused?: boolean
}

/** Saves only the given settings. An interval reschedules the next pass from now, even if it is unchanged. */
export async function saveSettings(pass: PricePass, change: SettingsChange, userId: string, more?: object) {
  const { interval } = change
  const values = {
    ...(interval && { auto_sync_interval: interval, next_auto_sync_at: computeNextRun(interval) }),
    max_cards_per_run: change.maxCardsPerRun,
    max_requests_per_run: change.maxRequestsPerRun,
    daily_request_cap: change.dailyRequestCap,
    emergency_paused: change.emergencyPaused,
  }
  const stamp = { updated_at: new Date().toISOString(), updated_by: userId }
  await updateSettings(pass, values, { ...more, ...stamp }).throwOnError()
  return { ok: true }
}

/**
 * Takes the lock and returns its time, or null if another pass holds it or has finished since `settings` were
 * read. The check and the write are one statement, so only one of two concurrent callers gets the lock.
 */
export async function takeLock(pass: PricePass, settings: PassSettings): Promise<string | null> {
  const { nameOf } = pass.columns
  const now = Date.now()
  const takenAt = new Date(now).toISOString()
  const staleSince = new Date(now - LOCK_LIFETIME).toISOString()
  const [flag, time] = [nameOf('auto_sync_in_progress'), nameOf('auto_sync_started_at')]
  const lastEnd = settings.last_auto_sync_at
  const { count } = await updateSettings(pass, { auto_sync_in_progress: true, auto_sync_started_at: takenAt })
    .or(`${flag}.is.false,${time}.is.null,${time}.lte.${staleSince}`)
    .filter(nameOf('last_auto_sync_at'), lastEnd ? 'eq' : 'is', lastEnd)
    .throwOnError()
  return count ? takenAt : null
}

type PassEnd = { lock: string | null; requestsMade: number; values: Partial<PassSettings> }

/**
 * Records a finished pass. Releases the lock last, so that the next pass sees the other changes, and only if
 * this pass still holds it.
 */
export async function closePass(pass: PricePass, { lock, requestsMade, values }: PassEnd) {
  const count = { _pass: pass.name, _day: todayIso(), _requests: requestsMade }
  const writes = [
    await supabaseAdmin.rpc('count_scrydex_requests', count),
    await updateSettings(pass, values),
  ]
  if (lock) {
    const release = updateSettings(pass, { auto_sync_in_progress: false, auto_sync_started_at: null })
    writes.push(await release.filter(pass.columns.nameOf('auto_sync_started_at'), 'eq', lock))
  }
  for (const { error } of writes) {
    if (error) console.error(`[sync-automation] the ${pass.name} pass was not recorded: ${error.message}`)
  }
}
