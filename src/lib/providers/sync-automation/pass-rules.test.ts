/*
 * Checks the rules that decide whether a pass may run and which page of a set it reads next. The
 * skip rules are tested against a fixed clock, and the paging rules by simulating a provider over
 * several passes.
 */
import { expect, test } from 'vitest'
import type { PassSettings, SetCursor } from './pass-columns'
import { choosePage, findSkipReason, moveCursor, positionAfterPage } from './pass-rules'

const NOW = Date.parse('2026-03-02T12:00Z')
/**
 * Has no lock, failures or next date, so it is due as it stands. Each case overrides only the
 * fields that it tests.
 */
const DUE = { auto_sync_interval: 'daily', max_requests_per_run: 8, daily_request_cap: 60 } as PassSettings
const lockedSince = (time: string | null) => ({ auto_sync_in_progress: true, auto_sync_started_at: time })

// Force overrides the interval, the lock, the backoff and the due date, but neither the emergency
// pause nor the daily cap. A lock from 11:31 is 29 minutes old and holds, while one from 11:30, or
// one without a start time, doesn't. A count from the day before is ignored.
test.each<[Partial<PassSettings>, scheduled: string | null, forced: string | null]>([
  [{ emergency_paused: true, auto_sync_interval: 'off' }, 'emergency_paused', 'emergency_paused'],
  [{ auto_sync_interval: 'off' }, 'disabled', null],
  [{ ...lockedSince('2026-03-02T11:31Z'), consecutive_failures: 3 }, 'already_running', null],
  [lockedSince('2026-03-02T11:30Z'), null, null],
  [lockedSince(null), null, null],
  [{ consecutive_failures: 3, next_auto_sync_at: '2026-03-02T12:01Z' }, 'backoff', null],
  [{ next_auto_sync_at: '2026-03-02T12:01Z' }, 'not_due', null],
  [{ requests_today: 60, requests_today_date: '2026-03-02' }, 'daily_cap_reached', 'daily_cap_reached'],
  [{ requests_today: 60, requests_today_date: '2026-03-01' }, null, null],
])('the reason to skip a pass with the settings %j', (settings, scheduled, forced) => {
  const reasons = [false, true].map((force) => findSkipReason({ ...DUE, ...settings }, NOW, force))
  expect(reasons).toEqual([scheduled, forced])
})

/** Reads a set page by page with these card budgets. The provider returns at most `most` cards per page. */
function readSet(total: number, most: number, budgets: number[], namesTotal = true) {
  let cursor = {} as SetCursor
  const read = new Set<number>()
  const pages = budgets.map((budget) => {
    const place = choosePage(cursor, budget)
    // The provider may return fewer cards than asked, and its page offsets then follow the smaller
    // size.
    const size = Math.min(place.asked, most)
    const first = (place.page - 1) * size
    const returned = Math.max(0, Math.min(size, total - first))
    for (let card = first; card < first + returned; card++) read.add(card)
    const turned = positionAfterPage({ ...place, returned, total: namesTotal ? total : null })
    cursor = { ...cursor, ...moveCursor(cursor, turned) }
    return turned.next_page
  })
  return { pages, cardsRead: read.size }
}

// The lists hold the next page after each pass. For 230 cards, pages 1 and 2 bring 100 each and
// page 3 the last 30, so the cursor returns to 1. With 200, the known total ends the round after
// page 2. With 130 and no total, the short second page does.
test.each<[total: number, pages: number[], namesTotal?: boolean]>([
  [230, [2, 3, 1]],
  [200, [2, 1, 2]],
  [130, [2, 1, 2], false],
])('a set of %i cards is read in the pages %j', (total, pages, namesTotal) => {
  expect(readSet(total, 100, [100, 100, 100], namesTotal)).toEqual({ pages, cardsRead: total })
})

test.each([100, 40])('a changing card budget skips no card, with at most %i cards a page', (most) => {
  // Repeats four budgets five times, so the page size would change in the middle of a set. At 40
  // cards a page, the provider also returns less than most budgets allow.
  const budgets = Array.from({ length: 20 }, (_, pass) => [50, 100, 98, 30][pass % 4]!)
  expect(readSet(300, most, budgets).cardsRead).toBe(300)
})
