/*
 * Lists the cached expansions and lets an admin sync the catalogue as a whole, or the cards or
 * prices of one row. A row's limit and the configured flag make up one request, which both of its
 * buttons send. The mutations are shared by the rows, so a row finds out whether it is the busy
 * one from the variables of the running request. The card mutation comes from the parent, while
 * those for prices and the catalogue belong to this tab.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import {
  expansionsQuery,
  type PokemonExpansion,
  syncCatalogue,
  syncExpansionPrices,
} from '@/lib/providers/scrydex/pokemon/pokemon-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { type Column, ColumnTable, RowFacts } from '../../ColumnTable'
import { ConsoleCard } from '../../ConsoleCard'
import { Code, NameWithId } from '../../cells'
import { Loaded } from '../../Loaded'
import { SmallSelect } from '../../SmallSelect'
import type { ExpansionSync } from './SyncControls'

const TEST_LIMITS = [1, 5, 10, 50]

/**
 * Used twice: as table columns and as the facts on the phone cards. The dash stands in for null or
 * undefined alone, so a card count of 0 still shows as 0.
 */
const FACTS: Column<PokemonExpansion>[] = [
  { title: 'Series', kind: 'prose', cell: (row) => row.series ?? '—' },
  { title: 'Cards', kind: 'figure', cell: (row) => row.card_count ?? '—' },
  { title: 'Release', cell: (row) => row.release_date ?? '—' },
]

export function CatalogueTab({ configured, syncExp }: { configured: boolean; syncExp: ExpansionSync }) {
  const query = useQuery(expansionsQuery())
  // Serves both the dry-run and the live button of the header, so both look busy while either
  // request runs.
  const catalogue = useConsoleAction(syncCatalogue)
  const syncPrices = useConsoleAction(syncExpansionPrices)
  // Holds the limits that were changed, keyed by expansion id. A row without an entry uses 1. A
  // change copies the map, because React would skip the render if it got the same map back.
  const [limits, setLimits] = useState(new Map<string, number>())

  // Draws the select and buttons for the table's last column as well as for the phone card. Both
  // read the same limits, so a choice made in one layout holds in the other.
  function renderActions({ expansion_id: expansionId }: PokemonExpansion) {
    // Without configuration the request is a dry run. For example, limit 10 chosen on row sv8 then
    // gives expansionId 'sv8', dryRun true and limit 10.
    const request = { expansionId, dryRun: !configured, limit: limits.get(expansionId) ?? 1 }
    // Maps the button labels to their mutations, which works because both accept the same request.
    // The check on the expansion id below matters: isPending alone would show the button as busy
    // in all rows. If a second row is started before the first has finished, the busy mark moves
    // there, since the variables are those of the latest request.
    const buttons = { 'Sync Cards': syncExp, 'Sync Prices': syncPrices }
    return (
      <div className="flex items-center gap-2 max-md:flex-wrap">
        <SmallSelect
          title="Test limit (cards to import)"
          aria-label={`Test limit of ${expansionId}`}
          className="w-24 grow md:w-22"
          value={request.limit}
          onChange={({ target }) => setLimits(new Map(limits).set(expansionId, Number(target.value)))}
        >
          {TEST_LIMITS.map((limit) => (
            <option key={limit} value={limit}>
              limit {limit}
            </option>
          ))}
        </SmallSelect>
        <div className="flex grow gap-2 md:grid">
          {Object.entries(buttons).map(([label, sync]) => (
            <Button
              key={label}
              size="sm"
              className="grow px-2.5"
              busy={sync.isPending && sync.variables.expansionId === expansionId}
              onClick={() => sync.mutate(request)}
            >
              {label}
            </Button>
          ))}
        </div>
      </div>
    )
  }

  return (
    <ConsoleCard
      title="Expansion Catalog"
      note="Browse cached Scrydex expansions and trigger per-expansion syncs without typing IDs."
      actions={
        <>
          <Button size="sm" busy={catalogue.isPending} onClick={() => catalogue.mutate({ dryRun: true })}>
            Dry-run
          </Button>
          <Button
            size="sm"
            variant="ghost"
            disabled={!configured}
            busy={catalogue.isPending}
            onClick={() => catalogue.mutate({ dryRun: false })}
          >
            Sync catalog
          </Button>
        </>
      }
    >
      <Loaded query={query}>
        {(rows) => (
          <ColumnTable
            label="Expansions"
            rows={rows}
            keyOf={(row) => row.expansion_id}
            empty={
              <>
                No expansions cached yet. Click <strong>Sync catalog</strong>{' '}
                {configured ? 'to fetch from Scrydex' : '(seeds demo data in dry-run mode)'}.
              </>
            }
            columns={[
              { title: 'Expansion ID', cell: (row) => <Code>{row.expansion_id}</Code> },
              { title: 'Name', kind: 'prose', cell: (row) => row.name ?? '—' },
              ...FACTS,
              { title: 'Actions', kind: 'controls', cell: renderActions },
            ]}
            renderCard={(row) => (
              <>
                <NameWithId name={row.name ?? '—'} id={row.expansion_id} />
                <RowFacts columns={FACTS} row={row} />
                {renderActions(row)}
              </>
            )}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}
