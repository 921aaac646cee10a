/*
 * Checks the kind and wording of the notices that the console shows for card imports, batches and
 * failures. The card cases run the conversion and the report together, as the console does, so a
 * change to either one can break them.
 */
import { expect, test } from 'vitest'
import { compareWithEstimate, friendlyBatchError, reportBatch } from './batch-reports'
import { normalizeExpansionSyncResult, reportCardSync } from './pokemon-reports'

// The third answer has only a summary, whose `last_page` and `next_page` must stand in for the
// missing fields. The last one has no known field at all.
test.each([
  [
    { imported: 3, page: 2, nextPage: 3, resumeSource: 'resumed' },
    'success',
    'Imported 3 · page 2 · next page 3 [resumed]',
  ],
  [
    { imported: 0, done: true, diagnostics: { apiReturnedCount: 50, resolvedPage: 1 } },
    'success',
    'Imported 0 · all 50 already existed · page 1 · done ✓',
  ],
  [
    { raw_summary: { cards_imported: 4, last_page: 3, next_page: 4 } },
    'success',
    'Imported 4 · page 3 · next page 4',
  ],
  [{ ok: false, aborted: true }, 'error', 'Import aborted: expansion filter mismatch'],
  [{}, 'warning', expect.stringContaining('shape was unexpected')],
])('the card import %j is reported as %s', (answer, kind, text) => {
  // Only the first notice is compared. The second case, for example, also yields one for its
  // diagnostics.
  expect(reportCardSync(normalizeExpansionSyncResult(answer))[0]).toEqual([kind, text])
})

test('a batch that stopped early, or took other expansions, says so after its result', () => {
  const run = {
    ok: false,
    message: 'No connection',
    dryRun: false,
    kind: 'cards' as const,
    processed: 1,
    totalImported: 5,
    completed: ['a'],
    failed: [],
    results: [{ expansion_id: 'a', ok: true, message: 'new 5' }],
    targets: ['a', 'c'],
    requestedTargets: ['a', 'b', 'c'],
  }
  // The message of the stopped run gives the error, and "b", which was requested but isn't among
  // the targets, gives the warning.
  expect(reportBatch(compareWithEstimate(run, run.requestedTargets)).map(([kind]) => kind)).toEqual([
    'success',
    'error',
    'warning',
  ])
})

test.each([
  ['Batch is still running. Try again in a minute.', 'Batch is still running.'],
  ['Scrydex 429: Slow down', 'Scrydex API error: Scrydex 429: Slow down'],
  ['Card not found', 'Card not found'],
])('the failure "%s" reads "%s"', (message, text) => {
  expect(friendlyBatchError(message)).toBe(text)
})
