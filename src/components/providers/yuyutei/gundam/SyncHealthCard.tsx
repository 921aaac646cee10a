/*
 * Lists recent Gundam sync jobs, one row per job. The columns turn a job into cells, and
 * `JobTable` receives the query itself along with them, so it handles the query's state as well as
 * the rows.
 */
import { useQuery } from '@tanstack/react-query'
import type { Column } from '@/components/providers/ColumnTable'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Code, formatTime } from '@/components/providers/cells'
import { JOB_STATUS, JobTable } from '@/components/providers/JobTable'
import { jobsQuery } from '@/lib/providers/yuyutei/gundam-queries'
import type { RegistryRun } from '@/lib/providers/yuyutei/registry.server'

/**
 * The counts are shown as they come, without a fallback. A job that detected no sections has an
 * empty list, which joins to an empty string and so shows a dash.
 */
const COLUMNS: Column<RegistryRun>[] = [
  { title: 'When', kind: 'time', cell: (job) => formatTime(job.created_at) },
  { title: 'Set', cell: (job) => <Code>{job.set_code}</Code> },
  JOB_STATUS,
  { title: 'Tiles', kind: 'figure', cell: (job) => job.cards_found },
  { title: 'Imported', kind: 'figure', cell: (job) => job.imported },
  { title: 'Failed', kind: 'figure', cell: (job) => job.failed },
  { title: 'Sections', kind: 'prose', cell: (job) => job.sections_detected.join(', ') || '—' },
]

export function SyncHealthCard() {
  return (
    <ConsoleCard title="Sync Health" note="Latest 25 Gundam sync jobs.">
      <JobTable query={useQuery(jobsQuery())} columns={COLUMNS} empty="No sync runs yet." showsWholeError />
    </ConsoleCard>
  )
}
