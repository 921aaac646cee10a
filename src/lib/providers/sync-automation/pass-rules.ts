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

/** Returns the first reason not to run. A forced pass is only stopped by the pause and the daily cap. */
export function findSkipReason(settings: PassSettings, now: number, force = false): SkipReason | null {
  if (settings.emergency_paused) return 'emergency_paused'
  if (!force) {
    if (settings.auto_sync_interval === 'off') return 'disabled'
    if (isPassRunning(settings, now)) return 'already_running'
    if (isBackingOff(settings)) return 'backoff'
    if (Date.parse(settings.next_auto_sync_at ?? '') > now) return 'not_due'
  }
  return requestBudget(settings, now) > 0 ? null : 'daily_cap_reached'
}

/** Returns whether scheduled passes have stopped. Only a successful forced pass starts them again. */
export const isBackingOff = (settings: PassSettings) =>
  settings.consecutive_failures >= FAILURES_BEFORE_BACKOFF

/** Returns whether a pass is running. An expired lock was left by a pass that died. */
export const isPassRunning = (settings: PassSettings, now: number) =>
  settings.auto_sync_in_progress && now - Date.parse(settings.auto_sync_started_at ?? '') < LOCK_LIFETIME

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

/** Returns a set's position, with defaults for a set that was never read. */
export function describeCursor(cursor: SetCursor) {
  const pageSize = cursor.auto_price_page_size || DEFAULT_PAGE_SIZE
  return {
    next_page: Math.max(1, cursor.auto_price_cursor_page ?? 1),
    page_size: pageSize,
    total_pages: countPages(cursor.auto_price_total_count, pageSize),
    total_count: cursor.auto_price_total_count || null,
  }
}

/** Returns the page that contains the first unread card. The requested size changes with the card budget. */
export function choosePage(cursor: SetCursor, cardsLeft: number) {
  const { next_page, page_size } = describeCursor(cursor)
  const cardsRead = (next_page - 1) * page_size
  const asked = Math.min(DEFAULT_PAGE_SIZE, cardsLeft, cursor.auto_price_page_limit ?? DEFAULT_PAGE_SIZE)
  return { page: Math.floor(cardsRead / asked) + 1, asked, cardsRead }
}

type FetchedPage = ReturnType<typeof choosePage> & { returned: number; total: number | null }

/**
 * Returns the position after a page. If the total is known, a short page shows that the provider uses smaller
 * pages. Without a total, a short page is the last one.
 */
export function positionAfterPage({ page, asked, cardsRead, returned, total }: FetchedPage) {
  const expected = total ? Math.min(asked, total - (page - 1) * asked) : 0
  const pageSize = returned > 0 && returned < expected ? returned : asked
  // If the provider's pages are smaller than expected, this one may end before the first unread card.
  const nowRead = Math.max(cardsRead, page * pageSize)
  const isLast = total ? nowRead >= total : returned < asked
  return {
    page_fetched: page,
    next_page: isLast ? 1 : Math.floor(nowRead / pageSize) + 1,
    total_pages: countPages(total, pageSize),
    page_size_requested: asked,
    page_size_effective: pageSize,
    total_count: total,
  }
}

/**
 * Returns the cursor after this page. If the provider's pages are smaller than requested, their size remains
 * the limit until the set starts over.
 */
export function moveCursor(cursor: SetCursor, page: ReturnType<typeof positionAfterPage>) {
  const { next_page, page_size_effective: pageSize } = page
  const limit = pageSize < page.page_size_requested ? pageSize : cursor.auto_price_page_limit
  return {
    auto_price_cursor_page: next_page,
    auto_price_last_page_fetched: page.page_fetched,
    auto_price_page_size: pageSize,
    auto_price_page_limit: next_page === 1 ? null : limit,
    auto_price_total_count: page.total_count,
  }
}

/** Sorts the sets that have waited longest to the front. Those that were never synced keep their order. */
export const longestWaitingFirst = <Set extends SetCursor>(sets: Set[]) =>
  sets.toSorted((a, b) => lastTurnOf(a) - lastTurnOf(b))

const lastTurnOf = (set: SetCursor) =>
  Math.max(
    ...[set.last_auto_price_sync_at, set.auto_price_cursor_updated_at].map(
      (time) => Date.parse(time ?? '') || 0,
    ),
  )
