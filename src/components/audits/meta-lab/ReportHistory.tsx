/*
 * Lists the saved coverage reports and lets the user open or delete them. `StoredReports` loads
 * the rows with `reportHistoryQuery` and gives each one an `Actions` pair, both in the table and
 * in the card layout. Opening passes the row's stored payload up through `onOpen`; deleting goes
 * to the backend and then invalidates the same query, so the list is corrected by a refetch and
 * not by editing it locally.
 */
import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { HistoryIcon, Trash2Icon } from 'lucide-react'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { type Column, ColumnTable, RowFacts } from '@/components/providers/ColumnTable'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { QueryError } from '@/components/ui/query-error'
import { deleteReport, reportHistoryQuery } from '@/lib/audits/meta-lab/meta-lab-queries'
import type { MetaCoverageReport } from '@/lib/audits/meta-lab/meta-report'
import type { Tables } from '@/lib/backend/database-types'
import { formatDateTime } from '@/lib/base/format-date'
import { toast } from '@/lib/base/toast'

type StoredReport = Tables<'meta_coverage_reports'>
type ReportHistoryProps = { onOpen: (report: MetaCoverageReport) => void }

/**
 * Shared by the table and by `RowFacts` in the cards, so a column added here appears in both.
 * Batch name and actions are left out because the two layouts place them differently. A null deck
 * or card name shows as a dash, while an average of 0 still reads `0%`.
 */
const FACTS: Column<StoredReport>[] = [
  { title: 'Date', cell: (row) => formatDateTime(row.created_at) },
  { title: 'Decks', kind: 'figure', cell: (row) => row.deck_count },
  { title: 'Avg cov', kind: 'figure', cell: (row) => `${row.avg_coverage_pct}%` },
  { title: 'Lowest deck', kind: 'prose', cell: (row) => row.lowest_confidence_deck ?? '—' },
  { title: 'Top unsupported', kind: 'prose', cell: (row) => row.top_unsupported_card ?? '—' },
]

export function ReportHistory({ onOpen }: ReportHistoryProps) {
  return (
    <ReportCard title="Report History" icon={HistoryIcon}>
      <StoredReports onOpen={onOpen} />
    </ReportCard>
  )
}

function StoredReports({ onOpen }: ReportHistoryProps) {
  const { data: rows, error, isPending, isLoadingError, refetch } = useQuery(reportHistoryQuery())
  // The order of the checks matters: past this line and the next, `rows` is known to be loaded,
  // and an empty list gets the table's own `empty` text.
  if (isPending) return <p className="py-6 text-center text-ink-soft text-md">Loading…</p>
  // True only when the first load failed. If a later refetch fails, the rows already loaded stay
  // on screen instead of giving way to an error.
  if (isLoadingError)
    return <QueryError compact detail={error.message} onRetry={refetch} replacesRouteContent={false} />
  // Built once here so that the table column and the card header offer the same buttons.
  const actions = (row: StoredReport) => <Actions row={row} onOpen={onOpen} />
  return (
    <ColumnTable
      label="Report History"
      rows={rows}
      keyOf={(row) => row.id}
      empty="No saved reports yet."
      columns={[
        { title: 'Batch', kind: 'prose', cell: (row) => row.batch_name },
        ...FACTS,
        { title: 'Actions', kind: 'controls', hidesTitle: true, cell: actions },
      ]}
      renderCard={(row) => (
        <>
          <div className="flex items-center justify-between gap-2">
            <b className="wrap-anywhere min-w-0 font-semibold">{row.batch_name}</b>
            {actions(row)}
          </div>
          <RowFacts columns={FACTS} row={row} />
        </>
      )}
    />
  )
}

function Actions({ row, onOpen }: ReportHistoryProps & { row: StoredReport }) {
  const queryClient = useQueryClient()
  // Each mounted `Actions` has its own mutation, so deleting one report marks that row's button
  // busy and leaves the others usable.
  const removal = useMutation({
    mutationFn: () => deleteReport(row.id),
    onError: (error) => toast.error(error.message),
    // Runs after success and failure alike, so the list is also brought up to date when a delete
    // fails, for instance because the row had already gone. Returning the promise keeps
    // `isPending` true until the refetch is done, and the button stays busy for that long.
    onSettled: () => queryClient.invalidateQueries(reportHistoryQuery()),
  })
  // The row already carries the full report in `payload`, so opening it needs no further request.
  return (
    <div className="flex items-center gap-1">
      <Button variant="ghost" size="sm" onClick={() => onOpen(row.payload as MetaCoverageReport)}>
        Open
      </Button>
      <IconButton
        label={`Delete ${row.batch_name}`}
        busy={removal.isPending}
        onClick={() => removal.mutate()}
      >
        <Trash2Icon />
      </IconButton>
    </div>
  )
}
