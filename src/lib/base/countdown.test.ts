import { expect, test } from 'vitest'
import { formatClock, formatRemaining } from './countdown'

test.each([
  [0, 'Ended', '00:00:00'],
  [999, '0s', '00:00:00'],
  [60_000, '1m 0s', '00:01:00'],
  [3_600_000, '1h 0m 0s', '01:00:00'],
  [86_700_000, '1d 0h 5m', '24:05:00'],
])('%i ms left', (ms, remaining, clock) => {
  expect([formatRemaining(ms), formatClock(ms)]).toEqual([remaining, clock])
})
