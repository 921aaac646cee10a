/*
 * Shows how far each expansion's cards and prices are synced, as a table or as phone cards. The
 * parent supplies rows that are already filtered. One list of facts feeds both layouts, with
 * longer titles on the cards. A row with a retry date also gets a button that clears its price
 * flag, through a mutation which the rows share.
 */
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { formatShortDate } from '@/lib/base/format-date'
import type { CoverageRecord } from '@/lib/providers/scrydex/pokemon/coverage.server'
import type { CoverageStatus } from '@/lib/providers/scrydex/pokemon/coverage-status'
import { clearPriceFlag } from '@/lib/providers/scrydex/pokemon/pokemon-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { type Column, ColumnTable, RowFacts } from '../../ColumnTable'
import { formatCardCount, formatTime, NameWithId } from '../../cells'

/**
 * The Record type makes the compiler demand a label for a newly added status. CoverageTab builds
 * its status filter from these entries, so their order here is the order of the options, and a key
 * is the value it filters by.
 */
export const STATUS_LABEL: Record<CoverageStatus, string> = {
  not_synced: 'Not synced',
  cards_partial: 'Cards partial',
  cards_partial_prices_partial: 'Cards & prices partial',
  prices_missing: 'Cards synced · no prices',
  prices_partial: 'Prices partial',
  price_unavailable: 'Price unavailable',
  raw_ready_graded_unavailable: 'Raw ready · graded unavailable',
  ready: 'Ready',
  error: 'Error',
}

/**
 * Statuses left out have no tone, so the badge gets undefined and falls back to its own default
 * look. This is why the type is Partial, unlike that of the labels.
 */
const STATUS_TONES: Partial<Record<CoverageStatus, 'good' | 'bad'>> = {
  ready: 'good',
  error: 'bad',
  not_synced: 'bad',
}

/**
 * The columns with an expansion's details. `cardTitle` is a longer title for the cards on phones, which have
 * room for it.
 */
const FACTS: (Column<CoverageRecord> & { cardTitle?: string })[] = [
  { title: 'Series', kind: 'prose', cell: (row) => row.series ?? '—' },
  { title: 'Lang', cardTitle: 'Language', cell: (row) => row.language_code?.toUpperCase() ?? '—' },
  { title: 'Cards', kind: 'figure', cell: formatCardCount },
  { title: 'Raw', cardTitle: 'Raw prices', kind: 'figure', cell: (row) => row.cards_with_raw_prices },
  {
    title: 'Graded',
    cardTitle: 'Graded prices',
    kind: 'figure',
    cell: (row) => row.cards_with_graded_prices,
  },
  { title: 'History', kind: 'figure', cell: (row) => row.cards_with_history },
  { title: 'Last card sync', kind: 'time', cell: (row) => formatTime(row.last_card_sync_at) },
  { title: 'Last price sync', kind: 'time', cell: (row) => formatTime(row.last_price_sync_at) },
]
/**
 * Copies the facts with their card titles: 'Lang' becomes 'Language', while 'Series' has no longer
 * form and stays. Made once at module level, since it doesn't depend on the rows.
 */
const CARD_FACTS = FACTS.map((fact) => ({ ...fact, title: fact.cardTitle ?? fact.title }))

export function CoverageList({ rows }: { rows: CoverageRecord[] }) {
  // Shared by the rows, so while one flag is being cleared, the clear buttons of the others are
  // disabled too.
  const clearing = useConsoleAction(clearPriceFlag)

  // Returns the empty date itself when a row has no retry date, and React then renders nothing.
  // The two layouts pass their own wording: the table says 'retry' and 'Clear', the card 'Retry
  // after' and 'Clear flag'. It is a function inside the component because it needs the mutation.
  const renderFlag = (row: CoverageRecord, lead: string, clearLabel: string) =>
    row.price_sync_retry_after && (
      <div className="mt-1 flex items-center justify-between gap-2 text-ink-soft text-xs">
        {lead} {formatShortDate(row.price_sync_retry_after)}
        <Button size="sm" disabled={clearing.isPending} onClick={() => clearing.mutate(row.expansion_id)}>
          {clearLabel}
        </Button>
      </div>
    )

  return (
    <ColumnTable
      label="Coverage"
      rows={rows}
      keyOf={(row) => row.expansion_id}
      empty={
        <>
          <p className="font-semibold text-ink">No expansions match these filters.</p>
          <p>Try changing the language, series, or status filter.</p>
        </>
      }
      columns={[
        { title: 'Expansion', kind: 'prose', cell: (row) => <ExpansionName row={row} /> },
        ...FACTS,
        {
          title: 'Status',
          kind: 'controls',
          // The flag sits below the badge in the same cell. The phone card puts it on a line of
          // its own under the name and badge instead.
          cell: (row) => (
            <>
              <StatusBadge status={row.status} />
              {renderFlag(row, 'retry', 'Clear')}
            </>
          ),
        },
      ]}
      renderCard={(row) => (
        <>
          <div className="flex flex-wrap items-start justify-between gap-2">
            <ExpansionName row={row} />
            <StatusBadge status={row.status} />
          </div>
          {renderFlag(row, 'Retry after', 'Clear flag')}
          <RowFacts columns={CARD_FACTS} row={row} />
        </>
      )}
    />
  )
}

/**
 * An expansion without a name shows its id in place of the name, so the id then appears in both
 * parts. The Pocket badge is part of the name, which puts it in the same spot in both layouts.
 */
function ExpansionName({ row }: { row: CoverageRecord }) {
  const name = (
    <>
      {row.name ?? row.expansion_id} {row.is_pocket && <Badge tone="info">Pocket</Badge>}
    </>
  )
  return <NameWithId name={name} id={row.expansion_id} />
}

function StatusBadge({ status }: { status: CoverageStatus }) {
  return <Badge tone={STATUS_TONES[status]}>{STATUS_LABEL[status]}</Badge>
}
