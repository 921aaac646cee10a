/*
 * Turns a batch's result into notices for the console, and raw error messages into readable ones.
 * `compareWithEstimate` first adds the estimated targets to the run. `reportBatch` then takes the
 * main notice from `describeOutcome`, and adds others if the batch stopped early or its targets
 * differ.
 */
import type { Notice } from '../../use-console-action'
import type { runBatch } from './batch-run.server'

export type BatchResult = ReturnType<typeof compareWithEstimate>

/**
 * The comparison depends on order: targets [a, b] against an estimate of [b, a] count as a
 * mismatch.
 */
export const compareWithEstimate = (
  run: Awaited<ReturnType<typeof runBatch>>,
  estimatedTargets: string[],
) => ({
  ...run,
  estimatedTargets,
  mismatch: JSON.stringify(run.targets) !== JSON.stringify(estimatedTargets),
})

export function reportBatch(result: BatchResult): Notice[] {
  const notices = [describeOutcome(result)]
  // If all expansions before the stop succeeded, the first notice alone would look like a finished batch.
  if (!result.ok && result.results.length > 0)
    notices.push(['error', friendlyBatchError(result.message ?? '')])
  if (result.mismatch)
    notices.push(['warning', 'Processed targets differ from estimate. See Last batch result.'])
  return notices
}

function describeOutcome({ ok, kind, dryRun, message, results, completed, failed }: BatchResult): Notice {
  const [first] = results
  // Must come first: without results `completed` is empty too, and the next check would read
  // fields of an undefined entry.
  if (!first) return [ok ? 'message' : 'error', message ?? 'No expansions matched the selected filters.']
  if (completed.length === 0) return ['error', `Batch failed on ${first.expansion_id}: ${first.message}`]
  if (failed.length > 0) {
    const counts = `${completed.length} ok · ${failed.length} failed`
    return ['warning', `Batch ${kind}: ${counts} (${first.expansion_id}: ${first.message})`]
  }
  return ['success', `Batch ${kind}: ${first.expansion_id} ${first.message}${dryRun ? ' (dry-run)' : ''}`]
}

/**
 * The first matching pattern wins, and a message that matches none is returned unchanged.
 */
export function friendlyBatchError(message: string) {
  if (!message) return 'Batch sync failed (unknown error)'
  if (/still running/i.test(message)) return 'Batch is still running.'
  if (/stale lock/i.test(message)) return 'Stale batch lock cleared. You may retry.'
  if (/forbidden/i.test(message)) return 'Admin role required.'
  // Anchored at both ends, so that a longer message that merely contains "not found" keeps its own
  // text.
  if (/^not found$/i.test(message.trim())) {
    return "Server function not found — the latest build hasn't deployed yet. Try again in a moment."
  }
  if (/scrydex 4\d\d/i.test(message)) return `Scrydex API error: ${message}`
  if (/scrydex 5\d\d/i.test(message)) return `Scrydex server error: ${message}`
  return message
}
