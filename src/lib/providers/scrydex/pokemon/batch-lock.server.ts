import { isDuplicate } from '@/lib/backend/is-duplicate'
import { MINUTE } from '@/lib/base/time-units'
import { POKEMON } from '@/lib/scrydex.server'
import { parseSummary, pickText, pickTexts } from '../../lenient-readers'
import type { PageKind } from '../game'
import { jobsOf, startJob } from '../jobs.server'

// The lock is a batch's running job: a unique index allows only one. It expires some time after the job's
// start, and no heartbeat extends it, so that a run that was cut off doesn't block others for long.
export const SCRYDEX_BATCH_LOCK_TTL_MS = 5 * MINUTE

const BATCH_JOBS = ['batch_cards', 'batch_prices']
const STILL_RUNNING = 'Batch is still running. Try again in a minute.'

/**
 * Throws if a batch is running, before the caller spends time choosing targets. Clears expired locks first.
 */
export async function requireNoRunningBatch() {
  await releaseStaleLocks('stale lock cleared (TTL exceeded)')
  const { data } = await jobsOf(POKEMON)
    .select('id')
    .in('job_type', BATCH_JOBS)
    .eq('status', 'running')
    .throwOnError()
  if (data.length > 0) throw new Error(STILL_RUNNING)
}

/** Starts the job that holds the lock until it is finished, and returns its id. */
export const takeBatchLock = (kind: PageKind, dryRun: boolean) =>
  startJob(POKEMON, { jobType: `batch_${kind}`, dryRun }).catch((error) => {
    throw isDuplicate(error) ? new Error(STILL_RUNNING) : error
  })

export async function clearStaleLock() {
  const cleared = await releaseStaleLocks('stale lock cleared by admin')
  const message = cleared
    ? `Stale batch lock cleared (${cleared}). You may retry.`
    : 'No stale batch lock found.'
  return { cleared, message }
}

async function releaseStaleLocks(reason: string) {
  const now = Date.now()
  const { data } = await jobsOf(POKEMON)
    .update({ status: 'error', finished_at: new Date(now).toISOString(), error_message: reason })
    .in('job_type', BATCH_JOBS)
    .eq('status', 'running')
    .or(`started_at.is.null,started_at.lt.${new Date(now - SCRYDEX_BATCH_LOCK_TTL_MS).toISOString()}`)
    .select('id')
    .throwOnError()
  return data.length
}

export async function readBatchStatus() {
  const { data: jobs } = await jobsOf(POKEMON)
    .select('id, job_type, status, started_at, finished_at, error_message, raw_summary, cards_imported')
    .in('job_type', BATCH_JOBS)
    .order('started_at', { ascending: false })
    .limit(5)
    .throwOnError()
  const describe = (job: (typeof jobs)[number]) => {
    const { completed, failed } = parseSummary(job.raw_summary)
    return {
      id: job.id,
      jobType: job.job_type,
      startedAt: job.started_at,
      completed: pickTexts(completed),
      failed: pickTexts(failed),
    }
  }
  const describeRunning = (job: (typeof jobs)[number]) => {
    const { heartbeat_at, current } = parseSummary(job.raw_summary)
    const ageMs = Date.now() - new Date(job.started_at ?? 0).getTime()
    const stale = ageMs > SCRYDEX_BATCH_LOCK_TTL_MS
    return { ...describe(job), ageMs, stale, heartbeatAt: pickText(heartbeat_at), current: pickText(current) }
  }
  const running = jobs.find((job) => job.status === 'running')
  return {
    ttlMs: SCRYDEX_BATCH_LOCK_TTL_MS,
    active: running ? describeRunning(running) : null,
    recent: jobs.map((job) => ({
      ...describe(job),
      status: job.status,
      finishedAt: job.finished_at,
      error: job.error_message,
      cardsImported: job.cards_imported,
    })),
  }
}
