/*
 * Brings saved rows and the bundled starter decks into one shape, so that the same filters work on
 * both. Colors aren't read from a field but derived from a deck's name and tags while it is
 * converted.
 */
import { STARTER_DECKS } from '@/data/starter-decks'
import { extractColors } from '../publishing/public-decks'
import { listOf, type SavedDeck } from '../publishing/saved-deck'

export type LibrarySource = 'starter' | 'mine' | 'public'

/** A deck as the load dialog offers it. */
export type LoadableDeck = {
  id: string
  deck_name: string
  leader_code: string | null
  leader_name: string | null
  list: string
  format: string
  tags: string[]
  source: LibrarySource | 'featured' | 'import'
}

export type LibraryDeck = LoadableDeck & { colors: string[] }

/**
 * Fills the gaps of a row: null tags become an empty list, and an empty format becomes "OP".
 */
export function rowToDeck(row: SavedDeck, source: LoadableDeck['source']): LibraryDeck {
  const { id, deck_name, leader_code, leader_name } = row
  const tags = row.tags ?? []
  const colors = extractColors(deck_name, tags)
  return {
    id,
    deck_name,
    leader_code,
    leader_name,
    list: listOf(row),
    format: row.format || 'OP',
    tags,
    source,
    colors,
  }
}

export const STARTER_LIBRARY: LibraryDeck[] = STARTER_DECKS.map((deck) => ({
  ...deck,
  source: 'starter',
  colors: extractColors(deck.deck_name, deck.tags),
}))

/** Each field is "all" or the one value to match. */
export type DeckFilters = { leader: string; color: string; format: string }

export const EMPTY_FILTERS: DeckFilters = { leader: 'all', color: 'all', format: 'all' }

/**
 * A deck must pass all three filters. With color "Red" and the others at "all", a red and blue
 * deck stays, whatever its leader and format.
 */
export function applyFilters(decks: LibraryDeck[], { leader, color, format }: DeckFilters): LibraryDeck[] {
  return decks.filter(
    (deck) =>
      (leader === 'all' || (deck.leader_name ?? '') === leader) &&
      (color === 'all' || deck.colors.includes(color)) &&
      (format === 'all' || deck.format === format),
  )
}

export function deriveFilterOptions(decks: LibraryDeck[]) {
  // Drops blanks, so decks without a leader add no option and show only under "all". Sorting works
  // on a fresh array and leaves the decks in their order.
  const distinct = (values: string[]) => [...new Set(values)].filter(Boolean).sort()
  return {
    leaders: distinct(decks.map((deck) => deck.leader_name ?? '')),
    colors: distinct(decks.flatMap((deck) => deck.colors)),
    formats: distinct(decks.map((deck) => deck.format)),
  }
}
