/*
 * Checks the notices that follow a sync of all sets, when one set had a rejected row and another
 * failed as a whole.
 */
import { expect, test } from 'vitest'
import { reportSyncAll } from './sync-reports'

test('a set that could not be read counts as failed, not as synced', () => {
  const synced = { setCode: 'OP01', ok: true, imported: 30, unmatched: 2, failed: 1, error: undefined }
  const failed = { setCode: 'OP02', ok: false, imported: 0, unmatched: 0, failed: 0, error: 'Closed' }
  // `Failed 2` is the one rejected row plus OP02, which has no failed rows of its own.
  const totals = { totalImported: 30, totalUnmatched: 2, totalFailed: 1, elapsedMs: 1234 }
  expect(reportSyncAll({ ok: true, setsSynced: 2, results: [synced, failed], ...totals })).toEqual([
    ['warning', '1 sets synced • Imported 30 • Unmatched 2 • Failed 2 • 1.2s'],
    ['error', 'OP02 sync failed: Closed'],
  ])
})
