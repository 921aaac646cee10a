import type { TablesUpdate } from '@/lib/backend/database-types'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { closeInterruptedJobs, closeJob, type JobEnding, runAndCloseJob } from '../job-lifecycle.server'
import type { JsonRecord } from '../lenient-readers'
import { type Cursor, readCursor } from './cursor'
import type { PageKind, ScrydexGame } from './game'

export type JobTarget = { jobType: string; expansionId?: string; scrydexCardId?: string; dryRun: boolean }
export type JobPatch = TablesUpdate<'pokemon_scrydex_sync_jobs'>

/**
 * Returns a game's job table. The four tables are alike, except that only Pokémon's has `history_imported`.
 */
export const jobsOf = ({ key }: ScrydexGame) =>
  supabaseAdmin.from(`${key}_scrydex_sync_jobs` as 'pokemon_scrydex_sync_jobs')

export async function startJob(game: ScrydexGame, target: JobTarget): Promise<string> {
  const { data } = await jobsOf(game)
    .insert({
      job_type: target.jobType,
      status: 'running',
      expansion_id: target.expansionId ?? null,
      scrydex_card_id: target.scrydexCardId ?? null,
      dry_run: target.dryRun,
      started_at: new Date().toISOString(),
    })
    .select('id')
    .single()
    .throwOnError()
  return data.id
}

/** Closes a job's row. If that fails, the row stays "running", and no later run resumes from it. */
export const finishJob = (game: ScrydexGame, id: string, patch: JobPatch, ...ending: JobEnding) =>
  closeJob(`${game.key}_scrydex_sync_jobs`, id, patch, ...ending)

export async function recordExpansionSyncFailure(game: ScrydexGame, expansionId: string, message: string) {
  if (!game.hasFailureStamp) return
  const { error } = await supabaseAdmin
    .from(`${game.key}_scrydex_expansions` as 'lorcana_scrydex_expansions')
    .update({ last_attempted_sync_at: new Date().toISOString(), last_error: message.slice(0, 500) })
    .eq('expansion_id', expansionId)
  if (error) console.error(`[scrydex] the failure of ${expansionId} could not be noted: ${error.message}`)
}

/** The columns for a run's job row, and the result for its caller. */
export type JobOutcome<Result> = { job: JobPatch; result: Result }

/**
 * Returns the job row of a run that rejected a page. The job has failed, but its caller gets a result instead
 * of an error.
 */
export const abortedJob = (warning: string, patch: JobPatch): JobPatch => ({
  ...patch,
  status: 'error',
  error_message: warning,
})

/**
 * Runs `work` with its own job row. Errors are saved there, with `describeFailure`'s summary, and rethrown.
 */
export async function runJob<Outcome extends JobOutcome<unknown>>(
  game: ScrydexGame,
  target: JobTarget,
  work: () => Outcome | Promise<Outcome>,
  describeFailure?: (message: string) => JsonRecord,
): Promise<Outcome['result']> {
  const id = await startJob(game, target)
  return runAndCloseJob(`${game.key}_scrydex_sync_jobs`, id, work, async (message) => {
    if (target.expansionId) await recordExpansionSyncFailure(game, target.expansionId, message)
    return { raw_summary: describeFailure?.(message) }
  })
}

/**
 * Finds where the last successful import stopped. Ignores dry runs, and price batches, which record no page.
 */
export async function findCursor(
  game: ScrydexGame,
  kind: PageKind,
  expansionId: string,
): Promise<Cursor | null> {
  const { data: job } = await jobsOf(game)
    .select('id, raw_summary')
    .match({ expansion_id: expansionId, job_type: `expansion_${kind}`, status: 'success', dry_run: false })
    .or(
      ['last_page', 'page', 'next_page', 'nextPage'].map((key) => `raw_summary->>${key}.not.is.null`).join(),
    )
    .order('finished_at', { ascending: false, nullsFirst: false })
    .limit(1)
    .maybeSingle()
    .throwOnError()
  return job && readCursor(job.id, job.raw_summary)
}

export async function listJobs(
  game: ScrydexGame,
  limit: number,
  newestBy: 'started_at' | 'created_at' = 'started_at',
) {
  await closeInterruptedJobs(`${game.key}_scrydex_sync_jobs`)
  const { data } = await jobsOf(game)
    .select('*')
    .order(newestBy, { ascending: false, nullsFirst: false })
    .limit(limit)
    .throwOnError()
  return data
}
