import { browserList } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import type { NormalizedCard } from '@/lib/dozad-cards'
import type { DeckEntry } from '../deck'

/** A deck saved in this browser. Cloned decks and decks from the hand tester may have a list but no cards. */
export type LocalDeck = {
  id: string
  name: string
  tcg: string
  list: string
  leader?: NormalizedCard | null
  entries?: DeckEntry[]
  /** The part of `list` that the builder has not read into cards yet. */
  unreadList?: string | null
  /** The hand tester's tags, by the card's lower-cased name in the list. */
  tags?: Record<string, string[]>
  /**
   * The account that may have published this deck, so that this is known offline, too. Saved before
   * publishing, because the response may get lost.
   */
  publishedBy?: string | null
  createdAt: number
  updatedAt: number
}

export const DECKS_KEY = 'holvaneDecks'

export const hasDeckId = (stored: unknown) => isRecord(stored) && Boolean(stored.id)

/** All saved decks, in the order of their first save. Tools access them through `holvane-decks`. */
export const storedDecks = browserList<LocalDeck>(DECKS_KEY, hasDeckId)
