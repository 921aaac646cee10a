/*
 * Lets the user search the community decks and copy one into their own. All decks come from one
 * query, and filtering and sorting happen in the browser on each render, so changing a filter
 * sends no request from here. A click on a card leads to cloneToLocal, which checks the list,
 * saves a local copy, reports it through onCloned and, if a tool was chosen, opens the copy there.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { EmptyLine } from '@/components/ui/empty-line'
import { QueryError } from '@/components/ui/query-error'
import { SearchInput } from '@/components/ui/search-input'
import { Section } from '@/components/ui/section'
import { Spinner } from '@/components/ui/spinner'
import { pluralize } from '@/lib/base/pluralize'
import { toast } from '@/lib/base/toast'
import { parseDeckList } from '@/lib/deck-parser'
import { CARD_COLORS } from '@/lib/decks/deck'
import { trySaveDeck } from '@/lib/decks/deck-actions'
import { addCardsToClone } from '@/lib/decks/publishing/add-cards-to-clone'
import {
  ALL_PUBLIC_DECKS,
  filterPublicDecks,
  leaderNames,
  type PublicDeckFilters,
  toLocalClone,
} from '@/lib/decks/publishing/public-decks'
import { publicDecksQuery } from '@/lib/decks/publishing/publishing-queries'
import { listOf, type SavedDeck } from '@/lib/decks/publishing/saved-deck'
import { type DeckTool, useDeckHandOff } from '@/lib/decks/use-deck-hand-off'
import { FilterSelect } from '../FilterSelect'
import { PublicDeckCard } from './PublicDeckCard'

/**
 * These values end up in filters.sort, so they have to be ones that filterPublicDecks knows.
 */
const SORTS = [
  { value: 'newest', label: 'Newest' },
  { value: 'name', label: 'Name' },
  { value: 'leader', label: 'Leader' },
]

export function PublicDecksBrowser({ onCloned }: { onCloned: () => void }) {
  // The empty default lets leaderNames run before the data arrives. isLoadingError is true only if
  // there is no data at all, so a failed refresh leaves the decks on screen.
  const { data: decks = [], isPending, isLoadingError, error } = useQuery(publicDecksQuery())
  const [filters, setFilters] = useState(ALL_PUBLIC_DECKS)
  // Connects a control to one filter: bind('color') gives its current value and a handler that
  // replaces only that field and keeps the rest.
  const bind = (name: keyof PublicDeckFilters) => ({
    value: filters[name],
    onChange: (value: string) => setFilters({ ...filters, [name]: value }),
  })

  return (
    <Section
      title="Public Decks"
      action={!isPending && pluralize(decks.length, 'community deck')}
      className="mt-0"
    >
      <div className="mb-3 grid grid-cols-2 gap-2">
        <SearchInput
          aria-label="Search public decks"
          placeholder="Search deck name or leader…"
          className="col-span-2"
          value={filters.text}
          onValueChange={bind('text').onChange}
        />
        <FilterSelect
          label="Leader"
          placeholder="All leaders"
          options={leaderNames(decks)}
          {...bind('leader')}
        />
        <FilterSelect label="Color" placeholder="All colors" options={CARD_COLORS} {...bind('color')} />
        <span aria-hidden className="self-center justify-self-end pr-1 text-ink-soft text-sm">
          Sort
        </span>
        <FilterSelect label="Sort" options={SORTS} {...bind('sort')} />
      </div>
      {isPending && (
        <div className="grid h-40 place-items-center">
          <Spinner label="Loading public decks…" />
        </div>
      )}
      {isLoadingError && <QueryError message={`Couldn't load public decks: ${error?.message}`} />}
      {!isPending && !isLoadingError && (
        <PublicDeckList decks={filterPublicDecks(decks, filters)} onCloned={onCloned} />
      )}
    </Section>
  )
}

function PublicDeckList({ decks, onCloned }: { decks: SavedDeck[]; onCloned: () => void }) {
  const { openStored } = useDeckHandOff()

  async function cloneToLocal(deck: SavedDeck, tool?: DeckTool) {
    // Checked before anything is saved, so a snapshot without a readable entry doesn't leave an
    // empty deck behind.
    if (parseDeckList(listOf(deck)).entries.length === 0) return toast.error('Deck snapshot is empty.')
    const clone = toLocalClone(deck, Date.now())
    // When saving fails, the function stops here, so neither the success message nor onCloned
    // follows.
    if (!trySaveDeck(clone)) return
    toast.success('Deck cloned to My Decks.')
    // Shows the copy at once. It is called a second time when the cards have been added, so the
    // parent's handler must cope with two calls for one clone.
    onCloned()
    // If this fails, the clone is only a list, which the builder can still read.
    addCardsToClone(clone).then(onCloned, (error) => console.error('[deck-clone] no cards added', error))
    // Awaited so that the card's buttons stay locked while the tool opens. Adding the cards is not
    // awaited, so a plain clone finishes without waiting for it.
    if (tool) await openStored(clone.id, tool)
  }

  if (decks.length === 0) return <EmptyLine>No public decks match your filters.</EmptyLine>
  return (
    <ul className="grid gap-3 sm:grid-cols-2">
      {decks.map((deck) => (
        <PublicDeckCard key={deck.id} deck={deck} onClone={(tool) => cloneToLocal(deck, tool)} />
      ))}
    </ul>
  )
}
