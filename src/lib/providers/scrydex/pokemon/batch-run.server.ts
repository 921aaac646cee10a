/*
 * Runs a batch as a parent job, which is also the lock, with one child job for each expansion, one
 * after another. `finishChild` turns a failed step into a failed entry, so the loop goes on. An
 * error in starting a child, or in recording its failure, ends the loop instead. All entries
 * collect in `results`, from which the heartbeats, the parent's summary and the returned value are
 * derived.
 */
import { failureMessage } from '@/lib/base/message-of'
import { POKEMON } from '@/lib/scrydex.server'
import { isDryRun } from '../client.server'
import type { BatchRunInput } from '../input-schemas'
import { finishJob, jobsOf, startJob } from '../jobs.server'
import { runCardsStep } from './batch-cards-step.server'
import { chooseCandidates } from './batch-estimate.server'
import { requireNoRunningBatch, takeBatchLock } from './batch-lock.server'
import { runPriceStep } from './batch-price-step.server'
import type { BatchEntry, BatchStep } from './batch-step'
import { type CoverageRecord, readCoverage } from './coverage.server'

/** Processes a few expansions under the batch lock. If one fails, the others are still processed. */
export async function runBatch(input: BatchRunInput) {
  const { kind, expansionIds } = input
  const dryRun = isDryRun(input.dryRun)
  // Only an early exit: two callers can both pass it while no batch runs. `takeBatchLock` below
  // decides between them.
  await requireNoRunningBatch()
  const targets = await chooseTargets(input)

  const results: BatchEntry[] = []
  // Reads `results` when called, so it gives zero counts before the loop and the full counts after
  // it.
  const describeRun = (ok: boolean, message?: string) => ({
    ok,
    dryRun,
    kind,
    ...tally(results),
    processed: results.length,
    totalImported: results.reduce((sum, entry) => sum + (entry.imported ?? 0), 0),
    results,
    targets: targets.map((target) => target.expansion_id),
    requestedTargets: expansionIds ?? null,
    message,
  })
  // Returns before the lock is taken, so no job is started when there is nothing to do.
  if (targets.length === 0) {
    return describeRun(
      true,
      expansionIds?.length
        ? 'Estimated expansions were not found in current coverage. Re-estimate before starting.'
        : 'No matching expansions need this sync (check language/order filters).',
    )
  }

  const parentId = await takeBatchLock(kind, dryRun)
  async function step(target: CoverageRecord): Promise<BatchStep> {
    const limit = input.cardLimitPerExpansion
    // A dry run calls neither step function and writes no heartbeat. It only estimates two credits
    // per card: a limit of 50 gives 100.
    if (dryRun)
      return {
        job: { credits_estimated: 2 * limit, raw_summary: { batch: true, dryRun } },
        message: 'dry-run',
      }
    const done = await (kind === 'cards' ? runCardsStep : runPriceStep)(target, limit)
    // The current expansion is not yet in the tally, because its entry is added only after its
    // child job is finished. After the second step, `completed` and `failed` together hold one id.
    const heartbeat = {
      batch: true,
      kind,
      ...tally(results),
      current: target.expansion_id,
      heartbeat_at: new Date().toISOString(),
    }
    // Errors are ignored, since only the console reads the heartbeat.
    await jobsOf(POKEMON).update({ raw_summary: heartbeat }).eq('id', parentId)
    return done
  }

  let stoppedBy: string | undefined
  try {
    for (const target of targets) {
      const childId = await startJob(POKEMON, {
        jobType: `expansion_${kind}`,
        expansionId: target.expansion_id,
        dryRun,
      })
      results.push(await finishChild(childId, target.expansion_id, step(target)))
    }
  } catch (error) {
    stoppedBy = failureMessage(error)
  }
  // `ok` means that the loop wasn't stopped. Expansions that failed on their own are listed in
  // `failed` and leave it true.
  const run = describeRun(!stoppedBy, stoppedBy)
  const raw_summary = { batch: true, kind, results, ...tally(results), processed: run.processed }
  // Placed after the catch so that it runs for stopped batches too. Otherwise the parent would
  // stay "running" and block others until its lock expired.
  await finishJob(
    POKEMON,
    parentId,
    { cards_imported: run.totalImported, raw_summary },
    run.ok ? 'success' : 'error',
    stoppedBy,
  )
  return run
}

/**
 * Returns the expansions to process. If `expansionIds` is set, these are processed in that order, whatever
 * their status.
 */
async function chooseTargets(input: BatchRunInput) {
  const rows = await readCoverage({ language: input.language })
  if (!input.expansionIds?.length) return chooseCandidates(rows, input)
  // An id without a coverage row becomes an empty array and drops out: [a, x, b] gives the rows of
  // a and b if x is unknown.
  return input.expansionIds.flatMap((id) => rows.find((row) => row.expansion_id === id) ?? [])
}

async function finishChild(
  jobId: string,
  expansion_id: string,
  step: Promise<BatchStep>,
): Promise<BatchEntry> {
  try {
    // Takes the job columns out, so that the entry holds only what belongs in the batch's result.
    const { job, ...entry } = await step
    await finishJob(POKEMON, jobId, job)
    return { expansion_id, ok: true, ...entry }
  } catch (error) {
    const message = failureMessage(error)
    // If this throws as well, the error reaches the loop in `runBatch` and stops the batch.
    await finishJob(POKEMON, jobId, {}, 'error', message)
    return { expansion_id, ok: false, message: `Batch failed on expansion ${expansion_id}: ${message}` }
  }
}

const tally = (results: BatchEntry[]) => ({
  completed: results.filter((entry) => entry.ok).map((entry) => entry.expansion_id),
  failed: results.filter((entry) => !entry.ok).map((entry) => entry.expansion_id),
})
