import { parseDeckList } from '@/lib/deck-parser'
import { type DeckCards, totalMain } from './deck'
import { buildSharedList } from './deck-list-text'
import { findIn, readList } from './read-list'
import type { LocalDeck } from './store/local-deck'

/** A deck as the builder and the profile hold it: by its cards, from which the list is written at every save. */
export type WorkingDeck = Omit<LocalDeck, 'list' | 'tags' | 'leader' | 'entries'> & DeckCards

/** Unique within one browser. */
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

/** Of a stored deck the list counts, which every tool writes: its cards are read anew when they say something else. */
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

/** With those that are not read into cards yet, and without the Leader. */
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
