import { HOUR } from '@/lib/base/time-units'
import { intervalHours, isNewDay } from '@/lib/sync-automation-shared'
import { LOCK_LIFETIME } from '../yuyutei/auto-sync'
import type { PassSettings, SetCursor } from './pass-columns'

export const DEFAULT_PAGE_SIZE = 100
const FAILURES_BEFORE_BACKOFF = 3

export type SkipReason =
  | 'no_settings'
  | 'emergency_paused'
  | 'disabled'
  | 'already_running'
  | 'backoff'
  | 'not_due'
  | 'daily_cap_reached'

/** The first gate that is shut. A forced pass obeys only the pause and the daily cap. */
export function findSkipReason(settings: PassSettings, now: number, force = false): SkipReason | null {
  if (settings.emergency_paused) return 'emergency_paused'
  if (!force) {
    const lockAge = now - Date.parse(settings.auto_sync_started_at ?? '')
    if (settings.auto_sync_interval === 'off') return 'disabled'
    if (settings.auto_sync_in_progress && lockAge < LOCK_LIFETIME) return 'already_running'
    if (settings.consecutive_failures >= FAILURES_BEFORE_BACKOFF) return 'backoff'
    if (Date.parse(settings.next_auto_sync_at ?? '') > now) return 'not_due'
  }
  return requestBudget(settings, now) > 0 ? null : 'daily_cap_reached'
}

export function requestBudget(settings: PassSettings, now: number) {
  const spent = isNewDay(settings.requests_today_date, now) ? 0 : settings.requests_today
  return Math.min(settings.max_requests_per_run, Math.max(0, settings.daily_request_cap - spent))
}

export function isSetDue(set: Pick<SetCursor, 'last_auto_price_sync_at'>, interval: string, now: number) {
  const lastSync = set.last_auto_price_sync_at
  return !lastSync || now - Date.parse(lastSync) >= intervalHours(interval) * HOUR
}

const countPages = (total: number | null, pageSize: number) =>
  total && total > 0 ? Math.max(1, Math.ceil(total / pageSize)) : null

/** Where a set's cursor stands. */
export function describeCursor(cursor: SetCursor) {
  const pageSize = cursor.auto_price_page_size || DEFAULT_PAGE_SIZE
  return {
    next_page: Math.max(1, cursor.auto_price_cursor_page ?? 1),
    page_size: pageSize,
    total_pages: countPages(cursor.auto_price_total_count, pageSize),
    total_count: cursor.auto_price_total_count || null,
  }
}

type FetchedPage = { page: number; asked: number; returned: number; total: number | null }

/**
 * Pages are measured by what came back, since the provider may page by less than was asked for. A short last page
 * therefore looks like one of many, and the cursor wraps only at the empty page after it.
 */
export function turnPage({ page, asked, returned, total }: FetchedPage) {
  const pageSize = returned || asked
  const totalPages = countPages(total, pageSize)
  const isLast = totalPages ? page >= totalPages : returned < asked
  return {
    page_fetched: page,
    next_page: isLast ? 1 : page + 1,
    total_pages: totalPages,
    page_size_requested: asked,
    page_size_effective: pageSize,
    total_count: total,
  }
}
