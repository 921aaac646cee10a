/*
 * Shows three read-only lists for Riftbound: price coverage per expansion, the cached expansions
 * and the recent sync jobs. Each component runs its own query and hands it to a shared wrapper
 * that draws the rows, so the lists load independently. The expansion list also reports a chosen
 * id to its parent through a callback and keeps no selection itself.
 */
import { useQuery } from '@tanstack/react-query'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import type { PagedExpansion, ScrydexJob } from '@/lib/providers/scrydex/paged-queries'
import {
  coverageQuery,
  expansionsQuery,
  jobsQuery,
  type RiftboundCoverageRow,
} from '@/lib/providers/scrydex/riftbound/riftbound-queries'
import { CardTable } from '../../CardTable'
import { type Column, ColumnTable } from '../../ColumnTable'
import { ConsoleCard } from '../../ConsoleCard'
import { Code, ErrorLine, formatCardCount, formatTime } from '../../cells'
import { JOB_STATUS, JobTable } from '../../JobTable'
import { Loaded } from '../../Loaded'

/**
 * Lives outside the component because no cell needs props or state, so the same array serves each
 * render. An expansion without a name is shown by its id.
 */
const COVERAGE_COLUMNS: Column<RiftboundCoverageRow>[] = [
  { title: 'Expansion', kind: 'prose', cell: (row) => row.expansion_name ?? row.expansion_id },
  { title: 'Code', cell: (row) => row.expansion_code ?? '—' },
  { title: 'Cards', kind: 'figure', cell: formatCardCount },
  { title: 'Prices', kind: 'figure', cell: (row) => row.cards_with_prices },
  { title: 'Status', cell: (row) => <Badge>{row.status}</Badge> },
]

/**
 * `Loaded` passes the rows to its child function, so the table code needs no case for a query
 * without data. The same query goes to the card as `refreshes`.
 */
export function RiftboundCoverage() {
  const query = useQuery(coverageQuery())
  return (
    <ConsoleCard title="Coverage" refreshes={query}>
      <Loaded query={query}>
        {(rows) => (
          <CardTable
            label="Coverage"
            columns={COVERAGE_COLUMNS}
            rows={rows}
            keyOf={(row) => row.expansion_id}
            empty="No coverage data yet. Sync expansions first."
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * `onUse` receives the id of the clicked row. The parent must store it, since nothing here marks a
 * row as chosen.
 */
export function CachedExpansions({ onUse }: { onUse: (expansionId: string) => void }) {
  const query = useQuery(expansionsQuery())
  // Built inside the component, unlike the other column lists here, because the ID cell needs
  // `onUse`. In the Total column a null `total` with a `printed_total` of 200 shows 200, while a
  // `total` of 0 stays 0, as `??` skips only null and undefined.
  const columns: Column<PagedExpansion>[] = [
    { title: 'Name', kind: 'prose', cell: (row) => row.name ?? '—' },
    {
      title: 'ID',
      // The visible text of the button is the same in each row, so the aria-label adds the id to
      // tell the buttons apart for screen readers.
      cell: ({ expansion_id }) => (
        <div className="flex items-center justify-between gap-2">
          <Code>{expansion_id}</Code>
          <Button
            size="sm"
            variant="ghost"
            aria-label={`use ${expansion_id}`}
            onClick={() => onUse(expansion_id)}
          >
            use
          </Button>
        </div>
      ),
    },
    { title: 'Code', cell: (row) => row.code ?? '—' },
    { title: 'Type', cell: (row) => row.type ?? '—' },
    { title: 'Released', cell: (row) => row.release_date ?? '—' },
    { title: 'Total', kind: 'figure', cell: (row) => row.total ?? row.printed_total ?? '—' },
    { title: 'Last error', cell: (row) => <ErrorLine message={row.last_error} /> },
  ]
  return (
    <ConsoleCard title="Cached expansions">
      <Loaded query={query}>
        {(rows) => (
          <ColumnTable
            label="Expansions"
            columns={columns}
            rows={rows}
            keyOf={(row) => row.expansion_id}
            empty="No cached expansions yet."
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * The order here is the order on screen. `JOB_STATUS` comes from the shared job table, so a change
 * to it also reaches the other tables that use it.
 */
const JOB_COLUMNS: Column<ScrydexJob>[] = [
  { title: 'Type', cell: (job) => <Code>{job.job_type}</Code> },
  JOB_STATUS,
  { title: 'Expansion', cell: (job) => job.expansion_id ?? '—' },
  { title: 'Cards', kind: 'figure', cell: (job) => job.cards_imported },
  { title: 'Prices', kind: 'figure', cell: (job) => job.prices_imported },
  { title: 'Started', kind: 'time', cell: (job) => formatTime(job.started_at) },
]

/**
 * `JobTable` takes the query itself and not its rows, which is why no `Loaded` wrapper is needed
 * here.
 */
export function RecentJobs() {
  const query = useQuery(jobsQuery())
  return (
    <ConsoleCard title="Recent sync jobs" refreshes={query}>
      <JobTable query={query} columns={JOB_COLUMNS} empty="No jobs yet." showsWholeError />
    </ConsoleCard>
  )
}
