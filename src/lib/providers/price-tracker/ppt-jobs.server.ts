import type { TablesUpdate } from '@/lib/backend/database-types'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { getPptConfig } from '@/lib/ppt.server'
import { closeJob, type JobEnding, runAndCloseJob } from '../job-lifecycle.server'

const JOBS = 'pokemon_ppt_sync_jobs'

type JobTarget = { jobType: string; target?: string; dryRun: boolean }
export type PptJobOutcome<Result> = { job: TablesUpdate<typeof JOBS>; result: Result }

/** Without an API key every sync is a dry run, whatever was requested. */
export const isDryRun = (asked: boolean) => asked || !getPptConfig().configured

export async function startPptJob({ jobType, target, dryRun }: JobTarget): Promise<string> {
  const { data } = await supabaseAdmin
    .from(JOBS)
    .insert({
      job_type: jobType,
      status: 'running',
      target,
      dry_run: dryRun,
      started_at: new Date().toISOString(),
    })
    .select('id')
    .single()
    .throwOnError()
  return data.id
}

export const finishPptJob = (id: string, patch: TablesUpdate<typeof JOBS>, ...ending: JobEnding) =>
  closeJob(JOBS, id, patch, ...ending)

/** Runs `work` with a job row of its own. An error is saved there and rethrown. */
export async function runPptJob<Result>(target: JobTarget, work: () => Promise<PptJobOutcome<Result>>) {
  return runAndCloseJob(JOBS, await startPptJob(target), work)
}
