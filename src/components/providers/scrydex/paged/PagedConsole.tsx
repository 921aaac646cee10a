/*
 * Builds the shared parts of a console for games imported page by page: the frame with its status
 * card and tabs, the coverage table and the job history. A PagedRequests object tells each part
 * which queries and mutations to use, so nothing here depends on a particular game. PagedConsole
 * receives its tabs ready-made, and PagedCoverage and PagedHistory are separate components that
 * get their requests and columns from the caller.
 */
import { useQuery } from '@tanstack/react-query'
import { PlayIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import type { PagedStatus } from '@/lib/providers/scrydex/paged-coverage'
import type { PagedCoverageRow, PagedRequests, ScrydexJob } from '@/lib/providers/scrydex/paged-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { type Column, ColumnTable, RowFacts } from '../../ColumnTable'
import { ConsoleCard } from '../../ConsoleCard'
import { ConsoleFrame } from '../../ConsoleFrame'
import { type ConsoleTab, ConsoleTabs } from '../../ConsoleTabs'
import { NameWithId } from '../../cells'
import { JobTable } from '../../JobTable'
import { Loaded } from '../../Loaded'
import { StatusCard } from '../StatusCard'
import { COVERAGE_TONES, EXPANSION } from './paged-columns'

type PagedConsoleProps = { title: string; intro: string; requests: PagedRequests; tabs: ConsoleTab[] }

/** The console of a game that is imported page by page, one per click. */
export function PagedConsole({ title, intro, requests, tabs }: PagedConsoleProps) {
  // The status query goes to StatusCard whole, not just its data, so the card can deal with
  // loading and failure itself.
  const status = useQuery(requests.status)
  const syncCatalogue = useConsoleAction(requests.syncCatalogue)
  return (
    <ConsoleFrame title={title} intro={intro}>
      <StatusCard query={status} testConnection={requests.testConnection}>
        <Button
          size="sm"
          variant="main"
          busy={syncCatalogue.isPending}
          onClick={() => syncCatalogue.mutate()}
        >
          <PlayIcon aria-hidden />
          Sync expansion catalog
        </Button>
      </StatusCard>
      <ConsoleTabs tabs={tabs} />
    </ConsoleFrame>
  )
}

/**
 * Row ties the columns to the kind of row a list shows: coverage rows in PagedCoverage, jobs in
 * PagedHistory.
 */
type ListProps<Row> = { requests: PagedRequests; columns: Column<Row>[]; empty?: string }

type PagedCoverageProps = ListProps<PagedCoverageRow> & {
  note?: string
  /**
   * When given, it must name every status, as the Record type demands. Without it, the raw status
   * value is shown.
   */
  statusLabels?: Record<PagedStatus, string>
}

/** The coverage of a game's expansions. `columns` are shown between an expansion and its status. */
export function PagedCoverage({ requests, columns, note, empty, statusLabels }: PagedCoverageProps) {
  // Kept apart from the other columns because it is used twice: as the last column of the table,
  // and through status.cell in the heading of a card. It is built inside the component since its
  // labels come from props.
  const status: Column<PagedCoverageRow> = {
    title: 'Status',
    kind: 'controls',
    cell: (row) => (
      <Badge tone={COVERAGE_TONES[row.status]}>{statusLabels?.[row.status] ?? row.status}</Badge>
    ),
  }
  // Handed to ConsoleCard as well as Loaded, so the card's refresh control works on the same query
  // that fills the table.
  const query = useQuery(requests.coverage)
  return (
    <ConsoleCard title="Sync Coverage" note={note} refreshes={query}>
      <Loaded query={query}>
        {(rows) => (
          <ColumnTable
            label="Coverage"
            columns={[EXPANSION, ...columns, status]}
            rows={rows}
            keyOf={(row) => row.expansion_id}
            empty={empty}
            renderCard={(row) => (
              <>
                <div className="flex flex-wrap items-start justify-between gap-2">
                  <NameWithId name={row.expansion_name} id={row.expansion_id} />
                  {status.cell(row)}
                </div>
                <RowFacts columns={columns} row={row} />
              </>
            )}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * Everything except requests passes straight through to JobTable, including the columns, the empty
 * text and showsWholeError.
 */
export function PagedHistory({ requests, ...table }: ListProps<ScrydexJob> & { showsWholeError?: boolean }) {
  const query = useQuery(requests.jobs)
  return (
    <ConsoleCard title="Sync History" refreshes={query}>
      <JobTable query={query} {...table} />
    </ConsoleCard>
  )
}
