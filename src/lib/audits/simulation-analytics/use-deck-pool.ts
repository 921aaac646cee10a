/*
 * Holds the choice of source and filters for a list of decks, and derives the matching decks anew
 * on each render. The decks of the chosen libraries are joined, freed of duplicates and then
 * filtered. Both the unfiltered and the filtered list are returned.
 */
import { useState } from 'react'
import {
  applyFilters,
  type DeckFilters,
  EMPTY_FILTERS,
  type LibrarySource,
} from '@/lib/decks/library/library-deck'
import { useDeckLibrary } from '@/lib/decks/library/use-deck-library'

export type PoolSource = LibrarySource | 'all'

export type DeckPool = ReturnType<typeof useDeckPool>

/** Returns the decks that match the chosen source and filters, and functions to change these. */
export function useDeckPool() {
  const [source, setSource] = useState<PoolSource>('starter')
  const [filters, setFilters] = useState(EMPTY_FILTERS)
  // All three hooks are called whatever the source is, since React needs the same hooks in the
  // same order on each render.
  const libraries = {
    starter: useDeckLibrary('starter'),
    public: useDeckLibrary('public'),
    mine: useDeckLibrary('mine'),
  }
  const chosen = source === 'all' ? Object.values(libraries) : [libraries[source]]
  // Removes duplicates: a member's own published deck is in two libraries.
  const libraryDecks = chosen
    .flatMap(({ decks }) => decks)
    .filter((deck, place, decks) => decks.findIndex(({ id }) => id === deck.id) === place)
  return {
    source,
    filters,
    libraryDecks,
    decks: applyFilters(libraryDecks, filters),
    isLoading: chosen.some(({ loading }) => loading),
    failed: chosen.find(({ error }) => error),
    isSignedIn: libraries.mine.signedIn,
    // Resets the filters too, so those set for one source don't hide decks of the next.
    chooseSource(next: PoolSource) {
      setSource(next)
      setFilters(EMPTY_FILTERS)
    },
    // Builds on the filters of the current render, so changes that belong together must go into
    // one call.
    changeFilters: (changes: Partial<DeckFilters>) => setFilters({ ...filters, ...changes }),
  }
}
