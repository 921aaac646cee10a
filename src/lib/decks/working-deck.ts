import { type DeckCards, hasCards } from './deck'
import { buildSharedList } from './deck-list-text'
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

/** A deck that is only a list keeps it as `unreadList`, so that no save can empty it. */
export function toWorkingDeck({ list, tags: _tags, ...stored }: LocalDeck): WorkingDeck {
  const cards = { leader: stored.leader ?? null, entries: stored.entries ?? [] }
  const unreadList = hasCards(cards) ? stored.unreadList : list
  return {
    ...stored,
    ...cards,
    tcg: stored.tcg ?? 'onepiece',
    unreadList: unreadList?.trim() ? unreadList : null,
  }
}

export function toStoredDeck(deck: WorkingDeck): LocalDeck {
  return { ...deck, list: [buildSharedList(deck), deck.unreadList].filter(Boolean).join('\n') }
}

export const NOT_PUBLISHED = { publishedSnapshotId: null, publishedAt: null }

/** Without the publish link: updating the copy would overwrite the original's public deck. */
export function copyOfDeck(source: WorkingDeck): WorkingDeck {
  const now = Date.now()
  return {
    ...source,
    ...NOT_PUBLISHED,
    id: makeLocalId('deck'),
    name: `${source.name} (Copy)`,
    createdAt: now,
    updatedAt: now,
  }
}
