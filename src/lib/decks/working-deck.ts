import { parseDeckList } from '@/lib/deck-parser'
import { type DeckCards, totalMain } from './deck'
import { buildSharedList } from './deck-list-text'
import { findIn, readList } from './read-list'
import type { LocalDeck } from './store/local-deck'

/**
 * A deck as the builder and the profile edit it, with cards instead of a text list. Saving generates the list
 * from the cards.
 */
export type WorkingDeck = Omit<LocalDeck, 'list' | 'tags' | 'leader' | 'entries'> & DeckCards

/** Returns an id that is unique within one browser. */
export function makeLocalId(prefix: string): string {
  return `${prefix}_${Date.now().toString(36)}_${Math.random().toString(36).slice(2, 7)}`
}

export function emptyDeck(): WorkingDeck {
  const now = Date.now()
  return {
    id: makeLocalId('deck'),
    name: 'Untitled Deck',
    tcg: 'onepiece',
    leader: null,
    entries: [],
    createdAt: now,
    updatedAt: now,
  }
}

/**
 * Turns a saved deck into a working deck. Every tool updates the list, so if the saved cards don't match it,
 * the cards are read from the list instead.
 */
export function toWorkingDeck({ list, tags: _tags, ...stored }: LocalDeck): WorkingDeck {
  const deck = {
    ...stored,
    tcg: stored.tcg ?? 'onepiece',
    leader: stored.leader ?? null,
    entries: stored.entries ?? [],
    unreadList: stored.unreadList ?? null,
  }
  return toList(deck) === list ? deck : { ...deck, ...readList(list, findIn(deck)) }
}

export function toStoredDeck(deck: WorkingDeck): LocalDeck {
  return { ...deck, list: toList(deck) }
}

const toList = (deck: WorkingDeck) => [buildSharedList(deck), deck.unreadList].filter(Boolean).join('\n')

/** Counts the copies, including those in `unreadList` but not the Leader. */
export const countCards = (deck: WorkingDeck) =>
  totalMain(deck) + parseDeckList(deck.unreadList ?? '').cards.length

export function copyOfDeck(source: WorkingDeck): WorkingDeck {
  const now = Date.now()
  return {
    ...source,
    id: makeLocalId('deck'),
    name: `${source.name} (Copy)`,
    publishedBy: null,
    createdAt: now,
    updatedAt: now,
  }
}
