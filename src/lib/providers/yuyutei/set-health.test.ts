/*
 * Checks the label and coverage of single sets and the share of healthy ones, using variations of
 * one healthy set. Some cases meet several conditions at once, and so pin down the order of the
 * checks in `healthLabel`.
 */
import { expect, test } from 'vitest'
import { formatCoverage, healthLabel, healthyPct } from './set-health'

/**
 * 192 tiles less 2 duplicates leave 190, all of them imported: 100%.
 */
const healthy = {
  last_sync_at: '2026-01-01T00:00:00Z',
  last_sync_status: 'success',
  last_tiles_found: 192,
  last_duplicates_skipped: 2,
  last_imported: 190,
  last_failed: 0,
}

test.each([
  [{ last_sync_status: 'partial_failure' }, 'Healthy', '190/190 (100%)'],
  [{ last_imported: 187 }, 'Coverage <100%', '187/190 (98.4%)'],
  [{ last_imported: 170 }, 'Coverage <90%', '170/190 (89.5%)'],
  [{ last_tiles_found: 2 }, 'No tiles', '190/0'],
  [{ last_failed: 3 }, 'Parsing failure', '190/190 (100%)'],
  [{ last_failed: 3, last_sync_status: 'error' }, 'URL unreachable', '190/190 (100%)'],
  [{ last_sync_at: null, last_tiles_found: null, last_sync_status: 'error' }, 'Never synced', '—'],
])('%j reads %s', (change, label, coverage) => {
  const set = { ...healthy, ...change }
  expect([healthLabel(set).label, formatCoverage(set)]).toEqual([label, coverage])
})

test('sets that never synced do not count against the health', () => {
  // One healthy set out of two gives 50. Counting the third would give 33.
  expect(healthyPct([healthy, { ...healthy, last_failed: 1 }, { ...healthy, last_sync_at: null }])).toBe(50)
})
