import { useEffect, useRef, useState } from 'react'
import { failureMessage } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'
import type { Job, Notice, Progress, Run } from './audit'
import { reportStore } from './report-store'

type AnyJob = Job<never>
type Reports = ReadonlyMap<AnyJob, unknown>

export type AuditRunner = ReturnType<typeof useAuditRunner>

const NO_PROGRESS: Progress = { done: 0, total: 0 }

/**
 * Runs the jobs of one panel, one at a time, and keeps their reports, starting with the saved ones. The
 * previous report stays until there is a new one, or, with `dropsFormerReport`, until the next run starts.
 */
export function useAuditRunner(jobs: readonly AnyJob[], { dropsFormerReport = false } = {}) {
  const [reports, setReports] = useState(() => readStoredReports(jobs))
  const [running, setRunning] = useState<AnyJob | null>(null)
  const [finished, setFinished] = useState<AnyJob | null>(null)
  const [progress, setProgress] = useState(NO_PROGRESS)
  const current = useRef<{ stop: AbortController; isLeft: boolean } | null>(null)

  useEffect(
    () => () => {
      if (!current.current) return
      current.current.isLeft = true
      current.current.stop.abort()
    },
    [],
  )

  function reportOf<Report>(job: Job<never, unknown, Report>) {
    return (reports.get(job) ?? null) as Report | null
  }

  function keep(job: AnyJob, report: unknown) {
    setReports((former) => new Map(former).set(job, report))
    if (!job.storage) return
    const store = reportStore(job.storage)
    // If the report can't be saved, the older one must go, or it would return as the latest after a reload.
    if (report === null || !store.tryWrite(report)) store.remove()
  }

  /** Runs a job and returns its report, or null if the job fails or doesn't start. Never rejects. */
  async function start<Options, Input, Report>(job: Job<Options, Input, Report>, options: Options) {
    if (current.current) return null
    const refusal = job.refuse?.(options)
    if (refusal) {
      show(refusal)
      return null
    }

    const state = { stop: new AbortController(), isLeft: false }
    const startedAt = performance.now()
    const run: Run = {
      signal: state.stop.signal,
      setProgress: (done, total = 100, phase) => setProgress({ done, total, phase }),
      async pause() {
        await new Promise((resolve) => setTimeout(resolve))
        if (state.isLeft) throw new Error('The panel was left')
      },
      elapsedMs: () => Math.round(performance.now() - startedAt),
      reportOf,
    }
    current.current = state
    setRunning(job)
    setFinished(null)
    setProgress(NO_PROGRESS)
    if (dropsFormerReport) keep(job, null)
    try {
      const input = await job.load(options, run, (soFar) => keep(job, job.build(soFar, new Date())))
      if (state.isLeft) return null
      const report = job.build(input, new Date())
      keep(job, report)
      setFinished(job)
      show(job.toast(report, run))
      return report
    } catch (error) {
      if (!state.isLeft) showFailure(job, error)
      return null
    } finally {
      current.current = null
      setRunning(null)
    }
  }

  return {
    running,
    /** The job whose report is new: the last one to succeed, until the next one starts. */
    finished,
    progress,
    reportOf,
    start,
    cancel: () => current.current?.stop.abort(),
    clear: (job: AnyJob) => keep(job, null),
  }
}

function readStoredReports(jobs: readonly AnyJob[]): Reports {
  return new Map(jobs.map((job) => [job, job.storage ? reportStore(job.storage).read() : null]))
}

const show = ({ kind, text }: Notice) => toast[kind](text)

function showFailure({ failureText, failureLog }: AnyJob, error: unknown) {
  if (failureLog) console.error(failureLog, error)
  const isFallback = typeof failureText === 'string'
  toast.error(
    isFallback ? failureMessage(error, failureText) : failureText(failureMessage(error, String(error))),
  )
}
