/*
 * Lists the provider's cached sets and syncs the cards of a chosen one. The limit and the checkbox
 * above the table apply to whichever row is clicked, and one shared action carries out the sync
 * for all rows.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Checkbox } from '@/components/ui/checkbox'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { pptSetsQuery, syncSetCards, usePptAction } from '@/lib/providers/price-tracker/ppt-queries'
import { MOST_CARDS_PER_SYNC } from '@/lib/providers/price-tracker/ppt-schemas'
import { CardTable } from '../CardTable'
import { ConsoleCard } from '../ConsoleCard'
import { Code, formatTime } from '../cells'
import { Loaded } from '../Loaded'

/**
 * Turns typed text into a limit from 1 to MOST_CARDS_PER_SYNC. Empty text becomes 0 and letters
 * become NaN, and || 1 turns both into 1. "-5" is raised to 1, and a number above the maximum is
 * lowered to it. The fallback has to come before Math.max, which would pass NaN on.
 */
const clampLimit = (typed: string) => Math.min(MOST_CARDS_PER_SYNC, Math.max(1, Number(typed) || 1))

export function SetCatalog() {
  const sets = useQuery(pptSetsQuery)
  const sync = usePptAction(syncSetCards)
  // Held as text, not as a number, so the field can be empty or half typed while the user edits
  // it. Leaving the field writes the clamped number back.
  const [limit, setLimit] = useState('10')
  const [fetchAllInSet, setFetchAllInSet] = useState(false)
  return (
    <ConsoleCard title={`Set Catalog (${sets.data?.length ?? 0})`}>
      <div className="flex flex-wrap items-center gap-x-4">
        <Field label="Test limit" hint="cards / sync (≈ credits)" className="w-40">
          <Input
            type="number"
            min={1}
            max={MOST_CARDS_PER_SYNC}
            value={limit}
            onChange={(event) => setLimit(event.target.value)}
            onBlur={() => setLimit(String(clampLimit(limit)))}
          />
        </Field>
        <Checkbox
          label="fetchAllInSet"
          checked={fetchAllInSet}
          onChange={(event) => setFetchAllInSet(event.target.checked)}
        />
      </div>
      <Loaded query={sets}>
        {(rows) => (
          <CardTable
            label="Sets"
            rows={rows}
            keyOf={(set) => set.provider_set_id}
            empty={'No sets cached. Run "Sync sets".'}
            columns={[
              { title: 'Provider ID', cell: (set) => <Code>{set.provider_set_id}</Code> },
              { title: 'TCGPlayer ID', cell: (set) => set.tcg_player_numeric_id ?? '—' },
              { title: 'Code', cell: (set) => set.set_code ?? '—' },
              { title: 'Name', kind: 'prose', cell: (set) => set.name ?? '—' },
              { title: 'Language', cell: (set) => set.language ?? '—' },
              { title: 'Cards', kind: 'figure', cell: (set) => set.card_count ?? '—' },
              { title: 'Last synced', kind: 'time', cell: (set) => formatTime(set.last_synced_at) },
              {
                title: 'Actions',
                kind: 'controls',
                // The limit is clamped again here, so the request stays in range whatever text the
                // state holds at that moment. As the rows share one action, its variables tell
                // which button is busy: with a sync of set "a" pending, only the row whose id is
                // "a" shows it. isPending is tested first because there are no variables before
                // the first call.
                cell: ({ provider_set_id: setId }) => (
                  <Button
                    size="sm"
                    busy={sync.isPending && sync.variables.setId === setId}
                    onClick={() => sync.mutate({ setId, limit: clampLimit(limit), fetchAllInSet })}
                  >
                    Sync cards
                  </Button>
                ),
              },
            ]}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}
