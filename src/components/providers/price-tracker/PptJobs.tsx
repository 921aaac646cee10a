/*
 * Shows the recent sync jobs of the price provider as a read-only table, one row per job with its
 * status, import counts, error and time.
 */
import { useQuery } from '@tanstack/react-query'
import type { Tables } from '@/lib/backend/database-types'
import { pptJobsQuery } from '@/lib/providers/price-tracker/ppt-queries'
import { type Column, ColumnTable } from '../ColumnTable'
import { ConsoleCard } from '../ConsoleCard'
import { ErrorLine, formatTime } from '../cells'
import { JOB_STATUS } from '../JobTable'
import { Loaded } from '../Loaded'

/**
 * Defined outside the component because no cell depends on props or state, so the table gets the
 * same array on every render. The counts are printed as they are, and only a missing target
 * becomes a dash. ErrorLine renders nothing for a job without an error.
 */
const COLUMNS: Column<Tables<'pokemon_ppt_sync_jobs'>>[] = [
  { title: 'Type', cell: (job) => job.job_type },
  JOB_STATUS,
  { title: 'Target', cell: (job) => job.target ?? '—' },
  { title: 'Cards', kind: 'figure', cell: (job) => job.cards_imported },
  { title: 'Prices', kind: 'figure', cell: (job) => job.prices_imported },
  { title: 'History', kind: 'figure', cell: (job) => job.history_imported },
  { title: 'Pops', kind: 'figure', cell: (job) => job.pop_reports_imported },
  { title: 'Error', cell: (job) => <ErrorLine message={job.error_message} /> },
  { title: 'When', kind: 'time', cell: (job) => formatTime(job.created_at) },
]

export function PptJobs() {
  // The hook sits inside the JSX but still runs on every render, as React requires. Keep it out of
  // any condition or callback, such as the one that draws the rows.
  return (
    <ConsoleCard title="Recent Sync Jobs">
      <Loaded query={useQuery(pptJobsQuery)}>
        {(jobs) => (
          <ColumnTable
            label="Jobs"
            columns={COLUMNS}
            rows={jobs}
            keyOf={(job) => job.id}
            empty="No jobs yet."
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}
