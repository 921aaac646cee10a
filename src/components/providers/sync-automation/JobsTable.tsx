/*
 * Draws a table of recent sync jobs, mixing the columns of a job with facts from its raw summary.
 * `factOf` reads one named fact, and the cell components combine such facts with fallbacks, so a
 * job with a sparse summary still gets a row.
 */
import { Badge } from '@/components/ui/badge'
import { parseSummary, pickText } from '@/lib/providers/lenient-readers'
import type { SyncJob } from '@/lib/providers/sync-automation/console-rules'
import { type Column, ColumnTable } from '../ColumnTable'
import { ErrorLine, formatTime, NameWithId } from '../cells'
import { JOB_STATUS } from '../JobTable'

/**
 * Parses the summary again for each fact. The cells rely on an absent fact being null or
 * undefined, since `??` would keep an empty string and skip the fallback.
 */
const factOf = (job: SyncJob, name: string) => pickText(parseSummary(job.raw_summary)[name])

/**
 * The label prefers the name in the summary, while the code prefers the job's own id. A job with
 * id "ab1" and language "en" gets the id line "ab1 · EN"; without a language it is just "ab1".
 */
function SetCell({ job }: { job: SyncJob }) {
  const label = factOf(job, 'expansion_name') ?? job.expansion_id ?? '—'
  const code = job.expansion_id ?? factOf(job, 'expansion') ?? ''
  const language = factOf(job, 'language_code')?.toUpperCase()
  return (
    <div title={`${label} (${code})`}>
      <NameWithId name={label} id={language ? `${code} · ${language}` : code} />
    </div>
  )
}

function ReasonCell({ job }: { job: SyncJob }) {
  // A stated reason wins. Only without one does the trigger "manual_run" count as the reason
  // "manual"; other triggers end up as a dash.
  const reason = factOf(job, 'reason') ?? (factOf(job, 'trigger') === 'manual_run' ? 'manual' : null)
  return reason ? <Badge>{reason}</Badge> : '—'
}

function PageCell({ job }: { job: SyncJob }) {
  // The order of the names must match the order of the variables. Page 2 of 5 with next page 3
  // reads "2/5 → 3", and each missing part is left out together with its separator.
  const [page, pages, next, size] = ['page_fetched', 'total_pages', 'next_page', 'page_size_effective'].map(
    (name) => factOf(job, name),
  )
  // Without a fetched page the other page facts are not shown either.
  if (!page) return '—'
  return (
    <span title={size ? `page size ${size}` : undefined}>
      {page}
      {pages && `/${pages}`}
      {next && ` → ${next}`}
    </span>
  )
}

/**
 * Cards takes `cards_processed` from the summary and falls back to the job's own count only when
 * that fact is absent.
 */
const COLUMNS: Column<SyncJob>[] = [
  { title: 'Started', kind: 'time', cell: (job) => formatTime(job.started_at) },
  { title: 'Type', cell: (job) => job.job_type },
  JOB_STATUS,
  { title: 'Set', cell: (job) => <SetCell job={job} /> },
  { title: 'Reason', cell: (job) => <ReasonCell job={job} /> },
  { title: 'Page', cell: (job) => <PageCell job={job} /> },
  { title: 'Cards', kind: 'figure', cell: (job) => factOf(job, 'cards_processed') ?? job.cards_imported },
  { title: 'Prices', kind: 'figure', cell: (job) => job.prices_imported },
  { title: 'Error', cell: (job) => (job.error_message ? <ErrorLine message={job.error_message} /> : '—') },
]

export function JobsTable({ jobs, hasHeading = true }: { jobs: SyncJob[]; hasHeading?: boolean }) {
  // With no jobs the heading disappears too, so no empty table is left behind.
  if (jobs.length === 0) return null
  return (
    <div>
      {hasHeading && <h3 className="font-semibold text-md">Recent jobs</h3>}
      <ColumnTable
        label="Recent jobs"
        columns={COLUMNS}
        rows={jobs}
        keyOf={(job) => job.id}
        className="max-h-96"
      />
    </div>
  )
}
