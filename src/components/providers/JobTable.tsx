/*
 * Shows a query's job rows as a table, with loading and error states left to Loaded. Callers
 * choose the leading columns and can put the exported status column among them, while the error
 * column is added at the end in a short or a full form.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { Badge } from '@/components/ui/badge'
import { type Column, ColumnTable } from './ColumnTable'
import { ErrorLine } from './cells'
import { Loaded } from './Loaded'

type Job = { id: string; status: string; error_message: string | null }

/**
 * A status without an entry gives undefined, so its badge gets no tone: 'success' is good, 'error'
 * is bad, and any other text is still shown.
 */
const TONES: Record<string, 'good' | 'bad'> = { success: 'good', error: 'bad' }

export const JOB_STATUS: Column<Job> = {
  title: 'Status',
  cell: ({ status }) => <Badge tone={TONES[status]}>{status}</Badge>,
}

const JOB_ERROR: Column<Job> = { title: 'Error', cell: (job) => <ErrorLine message={job.error_message} /> }

/**
 * Wraps the message within a limited width instead of leaving it to ErrorLine. A null message
 * leaves the cell empty.
 */
const WHOLE_JOB_ERROR: Column<Job> = {
  title: 'Error',
  cell: (job) => (
    <div className="wrap-anywhere w-max max-w-60 whitespace-normal text-bad">{job.error_message}</div>
  ),
}

type JobTableProps<Row> = {
  query: UseQueryResult<Row[]>
  columns: Column<Row>[]
  empty?: string
  showsWholeError?: boolean
}

/** The log of a provider's runs. After the given columns, it has one for the error. */
export function JobTable<Row extends Job>({ query, columns, empty, showsWholeError }: JobTableProps<Row>) {
  return (
    <Loaded query={query}>
      {(jobs) => (
        <ColumnTable<Row>
          label="Jobs"
          columns={[...columns, showsWholeError ? WHOLE_JOB_ERROR : JOB_ERROR]}
          rows={jobs}
          keyOf={(job) => job.id}
          empty={empty}
        />
      )}
    </Loaded>
  )
}
