import { expect, test } from 'vitest'
import { formatRelativeTime, formatTimeSince } from './relative-time'

const now = Date.parse('2026-12-26T00:00:00Z')

test.each([
  ['2026-12-26T00:00:00Z', '0 seconds ago'],
  ['2026-12-25T23:55:00Z', '5 minutes ago'],
  ['2026-12-26T01:00:00Z', 'in 1 hour'],
  ['2026-12-24T23:00:00Z', '1 day ago'],
  ['2026-11-25T00:00:00Z', '1 month ago'],
  ['2026-01-05T00:00:00Z', '1 year ago'],
  ['soon', null],
  [null, null],
])('%s is %s', (time, text) => {
  expect(formatRelativeTime(time, now)).toBe(text)
})

test("a past event is never shown as a future one, even if the device's clock is slow", () => {
  expect(formatTimeSince('2026-12-26T00:00:03Z', now)).toBe('0 seconds ago')
})
