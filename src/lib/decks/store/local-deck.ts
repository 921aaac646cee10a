import { browserList } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import type { NormalizedCard } from '@/lib/dozad-cards'
import type { DeckEntry } from '../deck'

/** What a deck is published with besides its name and its cards, as typed; `tags` has commas between them. */
export type PublishDetails = { notes: string; format: string; tags: string; isAnonymous: boolean }

/** A deck in this browser. Those of the hand tester and clones of public decks hold a list and no cards. */
export type LocalDeck = {
  id: string
  name: string
  tcg: string
  list: string
  leader?: NormalizedCard | null
  entries?: DeckEntry[]
  /** The part of `list` that the builder has not read into cards yet. */
  unreadList?: string | null
  /** The hand tester's roles, by lower-cased name in the list. */
  tags?: Record<string, string[]>
  /** The row of `saved_decks` that this deck was published as. */
  publishedSnapshotId?: string | null
  publishedAt?: number | null
  /** Kept before the deck is sent: as long as no answer has come, it may be public. */
  publishDetails?: PublishDetails | null
  createdAt: number
  updatedAt: number
}

export const DECKS_KEY = 'holvaneDecks'

export const hasDeckId = (stored: unknown) => isRecord(stored) && Boolean(stored.id)

/** In the order in which they were first saved. Tools go through `holvane-decks`. */
export const storedDecks = browserList<LocalDeck>(DECKS_KEY, hasDeckId)
