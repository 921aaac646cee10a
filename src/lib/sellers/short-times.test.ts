/*
 * Checks the short time texts around the points where a formatter changes its unit or its
 * rounding. The last two tables run a pair of formatters on the same input, so that each row shows
 * where the two agree and where they part.
 */
import { expect, test } from 'vitest'
import { DAY, HOUR, MINUTE } from '@/lib/base/time-units'
import { formatAge, formatMemberSince, formatMinutes, formatTimeAgo, timeAgo } from './short-times'

test.each([
  [0, '0m'],
  [12.4, '12m'],
  [59.6, '60m'],
  [90, '1.5h'],
  [1439, '24.0h'],
  [1440, '1d'],
  [2160, '2d'],
])('a wait of %d minutes is %s', (minutes, text) => {
  expect(formatMinutes(minutes)).toBe(text)
})

test.each([
  [0, '0d', '0d ago'],
  [29, '29d', '29d ago'],
  [45, '2mo', '2mo ago'],
  [364, '12mo', '12mo ago'],
  [365, '1.0y', '1.0y ago'],
  [729, '2.0y', '2.0y ago'],
  [730, '2.0y', '2y ago'],
  [1000, '2.7y', '3y ago'],
])('an account of %d days is %s old and joined %s', (days, age, since) => {
  expect([formatAge(days), formatMemberSince(days)]).toEqual([age, since])
})

// A time in the future, as in the first row, gives negative minutes and so counts as now. At 29
// days, 29 / 7 is cut to 4 weeks for a seller, while a review still shows days.
test.each([
  [-HOUR, 'Active now', 'just now'],
  [59_000, 'Active now', 'just now'],
  [45 * MINUTE, 'Active 45m ago', '45m ago'],
  [HOUR, 'Active 1h ago', '1h ago'],
  [DAY - MINUTE, 'Active 23h ago', '23h ago'],
  [6 * DAY, 'Active 6d ago', '6d ago'],
  [29 * DAY, 'Active 4w ago', '29d ago'],
  [30 * DAY, 'Active 1mo ago', '1mo ago'],
  [359 * DAY, 'Active 11mo ago', '11mo ago'],
  [360 * DAY, 'Active 12mo ago', '1y ago'],
  [720 * DAY, 'Active 1y ago', '2y ago'],
])('%d ms ago is "%s" for a seller and "%s" for a review', (age, activity, review) => {
  const then = '2026-01-01T00:00:00Z'
  const now = Date.parse(then) + age
  expect([timeAgo(then, now), formatTimeAgo(then, now)]).toEqual([activity, review])
})
