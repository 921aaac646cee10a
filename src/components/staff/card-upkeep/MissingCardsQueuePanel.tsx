/*
 * Lists the pending reports of missing cards and offers two ways to settle each one. Ignore sends
 * the row straight to a console action, while Repair stores the row in state, which mounts the
 * repair dialog for it. The table itself is drawn from the query, so a settled row leaves the list
 * once the query brings new rows.
 */
import { useQuery } from '@tanstack/react-query'
import { RefreshCwIcon } from 'lucide-react'
import { useState } from 'react'
import { CardTable } from '@/components/providers/CardTable'
import type { Column } from '@/components/providers/ColumnTable'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Code } from '@/components/providers/cells'
import { Loaded } from '@/components/providers/Loaded'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { formatDateTime } from '@/lib/base/format-date'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ignoreReport, pendingReportsQuery, type QueueRow } from '@/lib/staff/card-upkeep/card-upkeep-queries'
import { ButtonRow } from './parts'
import { RepairDialog } from './RepairDialog'

/** The codes that the decks of all users have reported as missing. */
export function MissingCardsQueuePanel() {
  const reports = useQuery(pendingReportsQuery())
  // One mutation serves the whole table, so its pending state alone does not tell which row is
  // being ignored.
  const ignore = useConsoleAction(ignoreReport)
  // Doubles as the dialog's open flag: a row means open for that row, undefined means closed.
  const [repaired, setRepaired] = useState<QueueRow>()

  // Defined inside the component because the action cells use the mutation and the state setter.
  const columns: Column<QueueRow>[] = [
    { title: 'Code', cell: (row) => <Code>{row.card_code}</Code> },
    { title: 'Occurrences', cell: (row) => <Badge>{row.occurrences}</Badge> },
    { title: 'Last seen', cell: (row) => formatDateTime(row.last_seen_at) },
    {
      title: 'Actions',
      kind: 'controls',
      // The busy mark compares the id of the row being sent with the cell's own row. While row 7
      // is being ignored, only the button of row 7 shows it. The pending test comes first because
      // the mutation has no variables before its first call.
      cell: (row) => (
        <ButtonRow>
          <Button size="sm" variant="ghost" onClick={() => setRepaired(row)}>
            Repair
          </Button>
          <Button
            size="sm"
            busy={ignore.isPending && ignore.variables.id === row.id}
            onClick={() => ignore.mutate(row)}
          >
            Ignore
          </Button>
        </ButtonRow>
      ),
    },
  ]

  return (
    <ConsoleCard
      title="Missing Cards Queue"
      note="Card codes the AI Runner referenced but couldn't resolve from backend / API / cache. Repair to allow simulation."
      actions={
        <Button size="sm" busy={reports.isFetching} onClick={() => reports.refetch()}>
          <RefreshCwIcon aria-hidden /> Refresh
        </Button>
      }
    >
      <Loaded query={reports}>
        {(rows) => (
          <CardTable
            label="Missing cards"
            columns={columns}
            rows={rows}
            keyOf={(row) => row.id}
            empty="No pending missing cards."
          />
        )}
      </Loaded>
      {repaired && <RepairDialog row={repaired} onClose={() => setRepaired(undefined)} />}
    </ConsoleCard>
  )
}
