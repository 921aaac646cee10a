/*
 * Shows administrators a log of recent push fanout attempts, with a button to fetch it again. The
 * query result goes through Loaded, which hands the rows to ColumnTable. COLUMNS describes the
 * wide table, and SHORT_COLUMNS, derived from it, feeds the cards that replace the table on narrow
 * screens. A change to a column's cell therefore shows up in both layouts.
 */
import { useQuery } from '@tanstack/react-query'
import { RefreshCwIcon } from 'lucide-react'
import { type Column, ColumnTable, RowFacts } from '@/components/providers/ColumnTable'
import { ConsoleFrame } from '@/components/providers/ConsoleFrame'
import { Loaded } from '@/components/providers/Loaded'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import type { Tables } from '@/lib/backend/database-types'
import { cn } from '@/lib/base/cn'
import { formatDateTime } from '@/lib/base/format-date'
import { fanoutAttemptsQuery } from '@/lib/notifications/push-audit/push-audit-queries'
import { shortId } from '@/lib/staff/display-name-of'

type Attempt = Tables<'push_fanout_attempts'>

/**
 * The titles also serve as React keys in the table and in the cards, so they have to be unique.
 * SHORT_COLUMNS picks its columns by title and kind, so renaming "Type" or changing a kind here
 * also changes the cards.
 */
const COLUMNS: Column<Attempt>[] = [
  { title: 'When', kind: 'time', cell: (row) => formatDateTime(row.created_at) },
  { title: 'Type', cell: (row) => <code className="text-xs">{row.type}</code> },
  { title: 'Recipient', cell: (row) => <code className="text-xs">{shortId(row.user_id, '—')}</code> },
  { title: 'Eligible', cell: (row) => <YesOrNo isYes={row.push_eligible} /> },
  { title: 'Attempted', cell: (row) => <YesOrNo isYes={row.push_attempted} /> },
  { title: 'FCM', kind: 'figure', cell: (row) => row.fcm_sent },
  { title: 'Web', kind: 'figure', cell: (row) => row.web_push_sent },
  {
    title: 'Skipped / error',
    kind: 'prose',
    // The error wins over the skip reason if a row has both. With || an empty string counts as
    // missing too, so the dash appears instead of a blank cell.
    cell: (row) => <span className="text-ink-faint text-xs">{row.error || row.skipped_reason || '—'}</span>,
  },
]

/**
 * isFetching is true for background fetches as well as for the first load, so the button is
 * disabled and its icon spins during each of them.
 */
export function AdminPushAuditPage() {
  const attempts = useQuery(fanoutAttemptsQuery())
  return (
    <ConsoleFrame title="Push Fanout Audit" intro="Last 20 push fanout attempts. Auto-refreshes every 10s.">
      <Button
        size="sm"
        variant="ghost"
        className="w-fit"
        disabled={attempts.isFetching}
        onClick={() => attempts.refetch()}
      >
        <RefreshCwIcon aria-hidden className={cn(attempts.isFetching && 'animate-spin')} />
        Refresh
      </Button>
      <Panel>
        <Loaded query={attempts}>
          {(rows) => (
            <ColumnTable
              label="Push fanout attempts"
              columns={COLUMNS}
              rows={rows}
              keyOf={(row) => row.id}
              renderCard={(row) => <AttemptCard row={row} />}
              empty="No push fanout attempts logged yet. (Admin-only — make sure you are signed in as an admin.)"
            />
          )}
        </Loaded>
      </Panel>
    </ConsoleFrame>
  )
}

/**
 * Leaves out what AttemptCard places itself: the type as its heading and the reason as its last
 * line. Of the eight columns six remain, an even number, so RowFacts lays them out as three lines
 * of two.
 */
const SHORT_COLUMNS = COLUMNS.filter(({ title, kind }) => title !== 'Type' && kind !== 'prose')

function AttemptCard({ row }: { row: Attempt }) {
  const reason = row.error || row.skipped_reason
  return (
    <>
      <code className="wrap-anywhere font-semibold">{row.type}</code>
      <RowFacts columns={SHORT_COLUMNS} row={row} />
      {reason && <p className="wrap-anywhere text-ink-faint text-xs">{reason}</p>}
    </>
  )
}

function YesOrNo({ isYes }: { isYes: boolean }) {
  return <Badge tone={isYes ? 'gold' : 'neutral'}>{isYes ? 'yes' : 'no'}</Badge>
}
