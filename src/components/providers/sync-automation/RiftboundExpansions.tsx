/*
 * Lists the cached Riftbound expansions with their paging position and a switch that pins them.
 * The rows come from the parent card, and the last two columns hand each row to a small component
 * of its own. Pin needs that, because it calls a hook, which a plain cell function can't safely
 * do.
 */
import { Switch } from '@/components/ui/switch'
import { pinExpansion } from '@/lib/providers/sync-automation/automation-queries'
import { describeCursor } from '@/lib/providers/sync-automation/pass-rules'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import type { getRiftboundAutoStatus } from '@/lib/riftbound-scrydex-auto.functions'
import { CardTable } from '../CardTable'
import type { Column } from '../ColumnTable'
import { formatTime } from '../cells'
import { RELEASED, SET_CODE, SET_NAME } from './PassParts'

/**
 * Taken from the status function's own return type, so a changed field there shows up as a type
 * error in the columns here.
 */
type Expansion = Awaited<ReturnType<typeof getRiftboundAutoStatus>>['expansions'][number]

const COLUMNS: Column<Expansion>[] = [
  SET_NAME,
  SET_CODE,
  RELEASED,
  { title: 'Last auto-sync', kind: 'time', cell: (set) => formatTime(set.last_auto_price_sync_at) },
  { title: 'Cursor', cell: (set) => <Cursor set={set} /> },
  { title: 'Pinned', kind: 'controls', cell: (set) => <Pin set={set} /> },
]

/**
 * Rows are keyed by expansion id, so each Pin keeps its own pending action when the order of the
 * list changes.
 */
export function RiftboundExpansions({ expansions }: { expansions: Expansion[] }) {
  return (
    <div>
      <h3 className="font-semibold text-md max-md:mb-2">Expansions</h3>
      <CardTable
        headColumns={2}
        label="Expansions"
        columns={COLUMNS}
        rows={expansions}
        keyOf={(set) => set.expansion_id}
        empty="No expansions cached yet"
        className="max-h-96"
      />
    </div>
  )
}

/**
 * With page 3 fetched last, page 4 next and 10 pages in total, this reads "last 3 · next 4 / 10".
 * An expansion with no fetched page shows a dash for the last one. The tooltip is left out when
 * the card count is missing or 0.
 */
function Cursor({ set }: { set: Expansion }) {
  const { next_page, total_pages, total_count, page_size } = describeCursor(set)
  return (
    <span title={total_count ? `${total_count} cards · page size ${page_size}` : undefined}>
      last {set.auto_price_last_page_fetched ?? '—'} · next {next_page}
      {total_pages && ` / ${total_pages}`}
    </span>
  )
}

/**
 * The switch shows the pin stored in the row, not a local copy. Its label is visible on narrow
 * screens and kept for screen readers only on wide ones.
 */
function Pin({ set }: { set: Expansion }) {
  const pin = useConsoleAction(pinExpansion)
  return (
    <Switch
      label={<span className="md:sr-only">Pin {set.name ?? set.expansion_id}</span>}
      className="md:w-fit md:gap-0"
      checked={set.priority_pin}
      onChange={(event) => pin.mutate({ expansionId: set.expansion_id, pinned: event.target.checked })}
    />
  )
}
