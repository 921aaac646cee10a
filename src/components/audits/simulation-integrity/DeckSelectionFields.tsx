/*
 * Holds the choice of decks to audit and draws the fields that edit it. `useDeckSelection` loads
 * the libraries and works out the chosen decks from the selection, and a panel passes its whole
 * result to `DeckSelectionFields`. Each edit goes back through `change`, which updates the
 * selection and so yields a new list of decks. The two are separate so that the panel can also use
 * the decks, the status and the readiness for its run button.
 */
import { useState } from 'react'
import { Choice, choicesClass, deckOptions } from '@/components/audits/frame/Choice'
import { QueryError } from '@/components/ui/query-error'
import { failure } from '@/lib/audits/frame/audit'
import {
  DECK_SOURCES,
  type DeckChoice,
  type DeckSelection,
  type DeckSource,
  decksFor,
  FIRST_SELECTION,
  type SelectedDeck,
  selectedDecks,
} from '@/lib/audits/simulation-integrity/deck-selection'
import { useDeckLibrary } from '@/lib/decks/library/use-deck-library'

const MODES = [
  ['single', 'Single Deck'],
  ['matchup', 'Matchup (Deck A vs Deck B)'],
  ['source', 'All Decks From Source'],
  ['top50', 'Top 50 Public Decks'],
  ['full', 'Full Coverage Audit (All Sources)'],
] as const

/**
 * Makes the same pairs of value and label as `MODES`. The cast is needed because `Object.entries`
 * types its keys as plain strings.
 */
const SOURCES = Object.entries(DECK_SOURCES).map(
  ([source, { label }]) => [source as DeckSource, label] as const,
)

/**
 * An empty list is a possible result of a selection without a picked deck. `undefined` lets the
 * run go ahead.
 */
export const refuseNoDecks = (decks: SelectedDeck[]) =>
  decks.length === 0 ? failure('No decks selected') : undefined

/**
 * The libraries are all requested whatever the mode, since hooks can't be called conditionally and
 * a selection may span several sources. The decks are worked out on each render and not stored, so
 * they can't fall behind the selection or the libraries.
 */
export function useDeckSelection() {
  const [selection, setSelection] = useState(FIRST_SELECTION)
  const shown = useDeckLibrary('public')
  const own = useDeckLibrary('mine')
  const shelves = { starter: useDeckLibrary('starter').decks, public: shown.decks, mine: own.decks }
  // Finds the first failure only. If both libraries failed, the retry is for the public one, and
  // the error of the other shows once that has recovered.
  const failed = [shown, own].find(({ error }) => error)
  const decks = selectedDecks(selection, shelves)
  return {
    selection,
    shelves,
    decks,
    failed,
    isReady: !shown.loading && !own.loading && !failed,
    status: `${decks.length} deck(s) targeted`,
    // Starts from the selection of the current render, so changes that belong together must be
    // passed in one call.
    change: (changes: Partial<DeckSelection>) => setSelection({ ...selection, ...changes }),
  }
}

export function DeckSelectionFields({
  selection,
  shelves,
  failed,
  change,
}: ReturnType<typeof useDeckSelection>) {
  // A failed library replaces all the fields with the error and its retry button, and `isReady` is
  // false for as long.
  if (failed) return <QueryError compact replacesRouteContent={false} onRetry={failed.retry} />

  // Called as a function and not used as a component. A component defined in here would be a new
  // type on each render, and React would mount its fields anew and lose their focus.
  function deckFields(
    field: 'single' | 'deckA' | 'deckB',
    sourceLabel: string,
    label: string,
    placeholder: string,
  ) {
    // Source and id are replaced as a pair. Choosing another source empties the id, since the old
    // one names a deck of the former source, while choosing a deck keeps the source. The 'all'
    // entry is left out because one deck has to come from one particular source.
    const { source, id } = selection[field]
    const choose = (choice: DeckChoice) => change({ [field]: choice })
    return (
      <>
        <Choice
          label={sourceLabel}
          value={source}
          options={SOURCES.filter(([one]) => one !== 'all')}
          onChange={(chosen) => choose({ source: chosen, id: '' })}
        />
        <Choice
          label={label}
          value={id}
          placeholder={placeholder}
          options={deckOptions(decksFor(source, shelves))}
          onChange={(chosen) => choose({ source, id: chosen })}
        />
      </>
    )
  }

  // In the modes other than single and matchup the three conditions of the second block render
  // nothing, and `empty:hidden` then removes the block so that it leaves no gap in the layout.
  return (
    <>
      <div className={choicesClass}>
        <Choice
          label="Audit Mode"
          value={selection.mode}
          options={MODES}
          onChange={(mode) => change({ mode })}
        />
        {selection.mode === 'source' && (
          <Choice
            label="Deck Source"
            value={selection.source}
            options={SOURCES}
            onChange={(source) => change({ source })}
          />
        )}
      </div>
      <div className={`${choicesClass} empty:hidden`}>
        {selection.mode === 'single' && deckFields('single', 'Source', 'Deck', 'Pick a deck…')}
        {selection.mode === 'matchup' && deckFields('deckA', 'Deck A — Source', 'Deck A', 'Pick deck A…')}
        {selection.mode === 'matchup' && deckFields('deckB', 'Deck B — Source', 'Deck B', 'Pick deck B…')}
      </div>
    </>
  )
}
