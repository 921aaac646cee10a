/*
 * Lists a game's expansions with their coverage and lets the user import cards or prices for one
 * expansion at a time. The game supplies its queries, mutations, wording and extra columns through
 * props. Expansions and coverage load separately and are joined by expansion id in the coverage
 * cell. A page size chosen in a row is kept in local state and goes into that row's sync requests.
 * The same columns and action buttons serve both the table and the card layout.
 */
import { useQuery } from '@tanstack/react-query'
import { RotateCcwIcon } from 'lucide-react'
import { useState } from 'react'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import type { PagedCoverageRow, PagedExpansion, PagedRequests } from '@/lib/providers/scrydex/paged-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { type Column, ColumnTable, RowFacts } from '../../ColumnTable'
import { ConsoleCard } from '../../ConsoleCard'
import { Code, NameWithId } from '../../cells'
import { Loaded } from '../../Loaded'
import { SmallSelect } from '../../SmallSelect'

type PagedCatalogueProps = {
  requests: PagedRequests
  title: string
  empty: string
  /** The columns between an expansion's name and its coverage. */
  facts: Column<PagedExpansion>[]
  /**
   * Called only for an expansion that has a coverage row; the others show a dash without calling
   * it.
   */
  describeCoverage: (row: PagedCoverageRow) => string
  pageSizeTitle: string
  /**
   * Has to contain USUAL_PAGE_SIZE, since that is the value of each select until the user picks
   * another.
   */
  pageSizes: number[]
  restartLabel: string
}

/**
 * Applies to each expansion whose size hasn't been changed by the user.
 */
const USUAL_PAGE_SIZE = 50

/** A game's expansions, each with the buttons that import its next page. */
export function PagedCatalogue({
  requests,
  title,
  empty,
  pageSizeTitle,
  pageSizes,
  restartLabel,
  ...texts
}: PagedCatalogueProps) {
  // Only this query decides whether the table is shown. While coverage is loading or has failed,
  // the expansions can still be listed and synced.
  const expansions = useQuery(requests.expansions)
  const { data: coverage } = useQuery(requests.coverage)
  // One mutation of each kind serves all rows, so a row has to compare the expansion id in the
  // variables to know whether a running sync is its own.
  const syncCards = useConsoleAction(requests.syncCards)
  const syncPrices = useConsoleAction(requests.syncPrices)
  // Holds only the sizes the user has changed, and they are lost when the component unmounts. An
  // update copies the map first, because React skips a state update that passes the same object.
  // The select delivers a string, so the size is converted to a number before it is stored.
  const [pageSizeByExp, setPageSizeByExp] = useState(new Map<string, number>())
  const pageSizeOf = (expansionId: string) => pageSizeByExp.get(expansionId) ?? USUAL_PAGE_SIZE

  // The columns shared by the table and the cards. The game's own facts stay inside texts, because
  // destructuring them as facts would clash with this name.
  const facts: Column<PagedExpansion>[] = [
    ...texts.facts,
    {
      title: 'Coverage',
      kind: 'prose',
      // The optional chaining covers the time before coverage has arrived; a dash then stands for
      // both "not loaded" and "no row".
      cell({ expansion_id }) {
        const row = coverage?.find((one) => one.expansion_id === expansion_id)
        return row ? texts.describeCoverage(row) : '—'
      },
    },
    {
      title: pageSizeTitle,
      cell: ({ expansion_id }) => (
        <SmallSelect
          aria-label={`Page size of ${expansion_id}`}
          className="w-18"
          value={pageSizeOf(expansion_id)}
          onChange={({ target }) =>
            setPageSizeByExp(new Map(pageSizeByExp).set(expansion_id, Number(target.value)))
          }
        >
          {pageSizes.map((size) => (
            <option key={size} value={size}>
              {size}
            </option>
          ))}
        </SmallSelect>
      ),
    },
  ]

  // Rendered by the Actions column and by renderCard, so a change here affects both layouts. All
  // three actions start from the same request; the restart adds only its flag, and so keeps the
  // chosen page size.
  function renderActions({ expansion_id: expansionId, last_error }: PagedExpansion) {
    const request = { expansionId, pageSize: pageSizeOf(expansionId) }
    // Either kind of sync occupies the row. While prices are syncing for expansion A, the buttons
    // of A are busy or disabled, but those of B can still be used.
    const isBusy = [syncCards, syncPrices].some(
      (sync) => sync.isPending && sync.variables.expansionId === expansionId,
    )
    return (
      <div className="md:w-38">
        <div className="flex items-center gap-1">
          <div className="flex flex-1 gap-2 *:flex-1 *:whitespace-nowrap *:px-2.5 md:grid">
            <Button size="sm" variant="ghost" busy={isBusy} onClick={() => syncCards.mutate(request)}>
              Sync Cards
            </Button>
            <Button size="sm" disabled={isBusy} onClick={() => syncPrices.mutate(request)}>
              Sync Prices
            </Button>
          </div>
          <AlertDialog
            title={`Restart card sync from page 1 for ${expansionId}?`}
            description="Stored cards and prices stay. Each page that is fetched again costs credits."
            confirmLabel="Restart"
            danger={false}
            onConfirm={() => syncCards.mutate({ ...request, restart: true })}
            trigger={
              <IconButton label={restartLabel} disabled={isBusy}>
                <RotateCcwIcon />
              </IconButton>
            }
          />
        </div>
        {last_error && (
          <p className="wrap-anywhere mt-1.5 whitespace-normal text-bad text-xs">{last_error}</p>
        )}
      </div>
    )
  }

  return (
    <ConsoleCard title={title}>
      <Loaded query={expansions}>
        {(rows) => (
          <ColumnTable
            label="Expansions"
            rows={rows}
            keyOf={(row) => row.expansion_id}
            empty={empty}
            columns={[
              { title: 'ID', cell: (row) => <Code>{row.expansion_id}</Code> },
              { title: 'Name', kind: 'prose', cell: (row) => row.name ?? '—' },
              ...facts,
              { title: 'Actions', kind: 'controls', cell: renderActions },
            ]}
            renderCard={(row) => (
              <>
                <NameWithId name={row.name ?? '—'} id={row.expansion_id} />
                <RowFacts columns={facts} row={row} />
                {renderActions(row)}
              </>
            )}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}
