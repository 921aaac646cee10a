import { expect, test } from 'vitest'
import type { PassSettings } from './pass-columns'
import { findSkipReason, turnPage } from './pass-rules'

const NOW = Date.parse('2026-03-02T12:00Z')
const DUE = { auto_sync_interval: 'daily', max_requests_per_run: 8, daily_request_cap: 60 } as PassSettings
const lockedSince = (time: string | null) => ({ auto_sync_in_progress: true, auto_sync_started_at: time })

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
])('the gates at %j', (settings, scheduled, forced) => {
  const reasons = [false, true].map((force) => findSkipReason({ ...DUE, ...settings }, NOW, force))
  expect(reasons).toEqual([scheduled, forced])
})

test.each([
  [230, [100, 100, 30, 0], [2, 3, 4, 1]],
  [200, [100, 100], [2, 1]],
  [null, [100, 30], [2, 1]],
])('the cursor of a set of %s cards', (total, pages, expected) => {
  const turned = pages.map((returned, place) => turnPage({ page: place + 1, asked: 100, returned, total }))
  expect(turned.map((page) => page.next_page)).toEqual(expected)
})
