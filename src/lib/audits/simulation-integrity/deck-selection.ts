/*
 * Works out which decks an audit covers from the user's selection and the three shelves of decks.
 * A source names one or more shelves, decksFor joins their decks, and selectedDecks narrows them
 * down by mode and attaches the source's label, which the reports later show.
 */
import type { LibraryDeck, LibrarySource } from '@/lib/decks/library/library-deck'

export type DeckShelves = Record<LibrarySource, LibraryDeck[]>

export type SelectedDeck = { deck: LibraryDeck; sourceLabel: string }

/**
 * Two sources may read the same shelf and differ only in their label, as "mine" and "uploaded" do.
 * The order of the shelves is the order of the decks.
 */
export const DECK_SOURCES = {
  public: { label: 'Public Decks', shelves: ['public'] },
  mine: { label: 'My Decks', shelves: ['mine'] },
  starter: { label: 'Starter Decks', shelves: ['starter'] },
  uploaded: { label: 'Uploaded Decks', shelves: ['mine'] },
  benchmark: { label: 'Benchmark Decks', shelves: ['starter'] },
  all: { label: 'All Sources', shelves: ['starter', 'public', 'mine'] },
} as const

export type DeckSource = keyof typeof DECK_SOURCES

export type DeckChoice = { source: DeckSource; id: string }

export type DeckSelection = {
  mode: 'single' | 'matchup' | 'source' | 'top50' | 'full'
  source: DeckSource
  single: DeckChoice
  deckA: DeckChoice
  deckB: DeckChoice
}

export const FIRST_SELECTION: DeckSelection = {
  mode: 'source',
  source: 'public',
  single: { source: 'public', id: '' },
  deckA: { source: 'public', id: '' },
  deckB: { source: 'mine', id: '' },
}

export function decksFor(source: DeckSource, shelves: DeckShelves): LibraryDeck[] {
  return DECK_SOURCES[source].shelves.flatMap((shelf) => shelves[shelf])
}

export function selectedDecks(selection: DeckSelection, shelves: DeckShelves): SelectedDeck[] {
  const allOf = (source: DeckSource) =>
    decksFor(source, shelves).map((deck) => ({ deck, sourceLabel: DECK_SOURCES[source].label }))
  // An id that the source doesn't contain gives an empty list and no error.
  const chosen = ({ source, id }: DeckChoice) => allOf(source).filter(({ deck }) => deck.id === id)
  switch (selection.mode) {
    case 'single':
      return chosen(selection.single)
    case 'matchup':
      // Deck A comes first. The same deck chosen twice appears twice.
      return [selection.deckA, selection.deckB].flatMap(chosen)
    case 'source':
      return allOf(selection.source)
    case 'top50':
      // Ignores the selected source and takes the first 50 in the order of the shelf.
      return allOf('public').slice(0, 50)
    case 'full':
      // Goes shelf by shelf so that each deck keeps its own shelf's label; the source "all" would
      // label them all "All Sources".
      return DECK_SOURCES.all.shelves.flatMap(allOf)
  }
}
