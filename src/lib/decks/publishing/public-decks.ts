import { capitalize } from '@/lib/base/capitalize'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { CARD_COLORS } from '../deck'
import type { LocalDeck } from '../store/local-deck'
import { listOf, type SavedDeck } from './saved-deck'

/** An empty string means that the filter is off. */
export type PublicDeckFilters = { text: string; leader: string; color: string; sort: string }

export const ALL_PUBLIC_DECKS: PublicDeckFilters = { text: '', leader: '', color: '', sort: 'newest' }

const COLOR_WORDS = new RegExp(`\\b(${CARD_COLORS.join('|')})\\b`, 'gi')

/**
 * Returns the colours that a deck's name and tags mention, because a published row doesn't save its cards'
 * colours.
 */
export function extractColors(name: string, tags: string[] | null): string[] {
  const words = [name, ...(tags ?? [])].join(' ').match(COLOR_WORDS) ?? []
  return [...new Set(words.map((word) => capitalize(word.toLowerCase())))]
}

// Matches a line's first card code. Lists are untrusted input, so a failed match must be cheap: a match can
// only start at the beginning of a word, and no two of its repeats overlap.
const FIRST_CODE = /(?:^|[^A-Z\d])([A-Z\d]+-\d\w*|[A-Z\d][A-Z]*\d\w*)/

/** Counts the distinct cards in a list, including the Leader. */
export function uniqueCardCount(list: string): number {
  const lines = list.toUpperCase().split('\n')
  return new Set(lines.flatMap((line) => FIRST_CODE.exec(line)?.[1] ?? [])).size
}

export function authorLabel({ is_anonymous, source }: SavedDeck): string {
  if (is_anonymous) return 'Anonymous'
  return source === 'admin_seeded' ? 'Holvane' : 'Player'
}

export function filterPublicDecks(
  decks: SavedDeck[],
  { text, leader, color, sort }: PublicDeckFilters,
): SavedDeck[] {
  const passing = decks.filter(
    (deck) =>
      containsCardWords([deck.deck_name, deck.leader_name], text.trim()) &&
      (!leader || deck.leader_name === leader) &&
      (!color || extractColors(deck.deck_name, deck.tags).includes(color)),
  )
  if (sort === 'newest') return passing
  const field = sort === 'name' ? 'deck_name' : 'leader_name'
  return passing.sort((a, b) => (a[field] ?? '').localeCompare(b[field] ?? ''))
}

export function leaderNames(decks: SavedDeck[]): string[] {
  return [...new Set(decks.flatMap((deck) => deck.leader_name || []))].sort()
}

export function toLocalClone(deck: SavedDeck, now: number): LocalDeck {
  return {
    id: `clone-${deck.id}-${now}`,
    name: `${deck.deck_name} (clone)`,
    tcg: 'onepiece',
    list: listOf(deck),
    leader: null,
    entries: [],
    createdAt: now,
    updatedAt: now,
  }
}
