/*
 * Checks the notices for Gundam runs and price passes, and when a locked pass stops counting as
 * running. The inputs are partial objects cast to the full types, so they hold only the fields
 * that the tested functions read.
 */
import { expect, test } from 'vitest'
import type { GundamSyncAllResult } from '../yuyutei/sync-all.server'
import { passStateOf, reportGundamRun, reportPass } from './console-rules'
import type { PassSettings } from './pass-columns'

// In the second row one of three sets succeeds. The text names GD1 only, although GD3 failed too,
// because the report quotes the first failure.
test.each([
  [[true, true], 'success', 'Synced 2 sets'],
  [[false, true, false], 'warning', 'Synced 1 of 3 sets · GD1: Closed'],
  [[false, false], 'error', 'GD1: Closed'],
])('a Gundam run of %j is reported as %s', (outcomes, kind, text) => {
  const results = outcomes.map((ok, place) => ({
    ok,
    setCode: `GD${place + 1}`,
    error: ok ? undefined : 'Closed',
  }))
  const setsFailed = outcomes.filter((ok) => !ok).length
  const run = { setsProcessed: outcomes.length, setsFailed, results } as GundamSyncAllResult
  expect(reportGundamRun(run)).toEqual([[kind, text]])
})

test('a price pass in which a set failed is reported as a warning', () => {
  const run = { setsProcessed: 2, pricesImported: 0, requestsMade: 2, sets: [], errors: ['si1: Closed'] }
  const report = reportPass({ ran: true, elapsedMs: 1, ...run }, () => 'Done: 2 sets')
  expect(report).toEqual([['warning', 'Done: 2 sets · 1 failed: si1: Closed']])
})

test('a pass with an expired lock does not count as running', () => {
  const settings = { auto_sync_interval: 'off', auto_sync_in_progress: true } as PassSettings
  const stateAt = (time: string) =>
    passStateOf({ ...settings, auto_sync_started_at: '2026-03-02T12:00Z' }, Date.parse(time))
  // The lock was taken at 12:00. After 29 minutes it still counts, but at exactly 30 it has
  // expired, and the state falls back to the interval, "off".
  expect([stateAt('2026-03-02T12:29Z'), stateAt('2026-03-02T12:30Z')]).toEqual(['running', 'off'])
})
