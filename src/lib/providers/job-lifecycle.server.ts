import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { failureMessage } from '@/lib/base/message-of'
import { INTERRUPTED, LOCK_LIFETIME } from './yuyutei/auto-sync'

type JobTable = `${string}_sync_jobs`
export type JobEnding = [status?: 'success' | 'error', errorMessage?: string | null]

/** Closes a job's row. If that fails, the row stays "running", but the import does not count as failed. */
export async function closeJob(table: JobTable, id: string, patch: object, ...ending: JobEnding) {
  const [status = 'success', errorMessage = null] = ending
  const { error } = await supabaseAdmin
    .from(table as 'pokemon_scrydex_sync_jobs')
    .update({ status, finished_at: new Date().toISOString(), error_message: errorMessage, ...patch })
    .eq('id', id)
  if (error) console.error(`[${table}] job ${id} could not be closed: ${error.message}`)
}

/** Closes the rows of runs that died with their server. Called before jobs are listed. */
export async function closeInterruptedJobs(table: JobTable | 'insight_grading_upside_runs') {
  const now = Date.now()
  const { error } = await supabaseAdmin
    .from(table as 'pokemon_scrydex_sync_jobs')
    .update({ status: 'error', finished_at: new Date(now).toISOString(), error_message: INTERRUPTED })
    .eq('status', 'running')
    .lt('started_at', new Date(now - LOCK_LIFETIME).toISOString())
  if (error) console.error(`[${table}] interrupted jobs could not be closed: ${error.message}`)
}

/**
 * Runs `work` for an open job, then closes the job's row. Errors are saved in that row, with the columns from
 * `onFailure`, and rethrown.
 */
export async function runAndCloseJob<Outcome extends { job: object; result: unknown }>(
  table: JobTable,
  id: string,
  work: () => Outcome | Promise<Outcome>,
  onFailure?: (message: string) => Promise<object>,
): Promise<Outcome['result']> {
  try {
    const { job, result } = await work()
    await closeJob(table, id, job)
    return result
  } catch (error) {
    const message = failureMessage(error)
    await closeJob(table, id, (await onFailure?.(message)) ?? {}, 'error', message)
    throw error
  }
}
