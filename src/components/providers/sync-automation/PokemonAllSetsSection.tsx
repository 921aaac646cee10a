/*
 * Lists the cached Pokémon sets with search, filters and sorting, and lets each set change its
 * lane or be synced at once. The query delivers the sets, `filterSets` narrows them in the
 * browser, and only a first slice of the matches is drawn. The count, the table and the "Load
 * more" button all work from that one filtered list, so they agree with each other. A change to
 * the filter must go through `change`, which also resets the slice.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { pokemonSetsQuery, syncSet } from '@/lib/providers/sync-automation/automation-queries'
import { filterSets, type ListedSet, NO_FILTER } from '@/lib/providers/sync-automation/set-filter'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { SET_LANE } from '@/lib/sync-automation-shared'
import { type Column, ColumnTable, RowFacts } from '../ColumnTable'
import { Loaded } from '../Loaded'
import { RELEASED } from './PassParts'
import { LANGUAGE, LAST_SYNC, MoveButton, NAMED_SET } from './pokemon-columns'
import { Choice, SyncSection } from './SyncSection'

/**
 * Both the first slice and the step by which "Load more" extends it.
 */
const ROWS_AT_ONCE = 50
/**
 * `Object.entries` keeps the written order and gives pairs of value and label, the form that
 * `Choice` takes. The values are compared inside the filter, so renaming a key here alone would
 * break the match.
 */
const LANGUAGES = Object.entries({ all: 'All languages', EN: 'English', JA: 'Japanese', OTHER: 'Other' })
const LANES = Object.entries({ all: 'All lanes', priority: 'Priority', older: 'Older', off: 'Off' })
const SORTS = Object.entries({
  newest: 'Newest first',
  oldest: 'Oldest first',
  name_asc: 'Name A–Z',
  name_desc: 'Name Z–A',
})
/**
 * Needs an entry for each lane in `SET_LANE`, since the row actions look up their label here.
 */
const MOVE_LABELS = { priority: '→ Priority', older: '→ Older', off: 'Off' }
/**
 * Has no entry for "off", so a set in that lane gets a badge without a tone.
 */
const LANE_TONES: Record<string, 'good' | 'info'> = { priority: 'good', older: 'info' }

/**
 * Used for both the table and the cards, so the two layouts show the same facts. Name and actions
 * are left out because the card places them itself.
 */
const FACTS: Column<ListedSet>[] = [
  LANGUAGE,
  RELEASED,
  { title: 'Lane', cell: (set) => <Badge tone={LANE_TONES[set.sync_lane]}>{set.sync_lane}</Badge> },
  LAST_SYNC,
]

export function PokemonAllSetsSection() {
  const sets = useQuery(pokemonSetsQuery)
  const sync = useConsoleAction(syncSet)
  const [filter, setFilter] = useState(NO_FILTER)
  // Counts rows to draw, not rows that exist. With 120 matches the button first offers 70
  // remaining, then 20, and is gone once the value reaches 150; `slice` copes with an end beyond
  // the list.
  const [shown, setShown] = useState(ROWS_AT_ONCE)
  // Derived on each render and not stored, so fresh query data shows up without a sync step.
  // Before the data arrives it is an empty list.
  const matching = filterSets(sets.data ?? [], filter)

  // Merges one changed field into the filter and goes back to the first 50 rows. Without the
  // reset, a new search after several clicks on "Load more" would draw as many rows as the old
  // one.
  function change(part: Partial<typeof filter>) {
    setFilter({ ...filter, ...part })
    setShown(ROWS_AT_ONCE)
  }

  // Offers the lanes that the set is not in: one in "priority" gets buttons for "older" and "off".
  // The `sync` action is shared by all rows, so while one set syncs, "Sync now" is disabled in
  // each row.
  const actionsOf = (set: ListedSet) => (
    <div className="flex gap-1.5 max-md:flex-wrap">
      {SET_LANE.filter((lane) => lane !== set.sync_lane).map((lane) => (
        <MoveButton key={lane} set={set} lane={lane} label={MOVE_LABELS[lane]} />
      ))}
      <Button size="sm" disabled={sync.isPending} onClick={() => sync.mutate(set.expansion_id)}>
        Sync now
      </Button>
    </div>
  )

  // The child of `Loaded` ignores its argument and draws `matching`, because the count above and
  // the button below sit outside it and need the same list.
  return (
    <SyncSection
      isInner
      title="All Pokémon Sets"
      description="Move any set to Priority Sync or Older Sync, or remove it from auto-sync."
      actions={
        sets.data && (
          <p role="status" className="text-ink-soft text-sm">
            {matching.length} match · {sets.data.length} cached
          </p>
        )
      }
    >
      <Input
        type="search"
        aria-label="Search sets"
        placeholder="Search name, code, year…"
        value={filter.search}
        onChange={(event) => change({ search: event.target.value })}
      />
      <div className="flex flex-wrap gap-2">
        <Choice
          label="Language"
          value={filter.language}
          options={LANGUAGES}
          onChange={(language) => change({ language })}
        />
        <Choice label="Lane" value={filter.lane} options={LANES} onChange={(lane) => change({ lane })} />
        <Choice label="Order" value={filter.sort} options={SORTS} onChange={(sort) => change({ sort })} />
      </div>
      <Loaded query={sets}>
        {() => (
          <ColumnTable<ListedSet>
            label="All sets"
            columns={[NAMED_SET, ...FACTS, { title: 'Actions', kind: 'controls', cell: actionsOf }]}
            rows={matching.slice(0, shown)}
            keyOf={(set) => set.expansion_id}
            empty="No Pokémon sets match your search/filter."
            className="max-h-120"
            renderCard={(set) => (
              <>
                {NAMED_SET.cell(set)}
                <RowFacts columns={FACTS} row={set} />
                {actionsOf(set)}
              </>
            )}
          />
        )}
      </Loaded>
      {matching.length > shown && (
        <Button size="sm" onClick={() => setShown(shown + ROWS_AT_ONCE)}>
          Load more ({matching.length - shown} remaining)
        </Button>
      )}
    </SyncSection>
  )
}
