import { parseDeckList } from '@/lib/deck-parser'
import { resolveDeck } from '@/lib/one-piece-cards'
import { findLookedUp, readList } from '../read-list'
import { getDeck, saveDeck } from '../store/holvane-decks'
import type { LocalDeck } from '../store/local-deck'
import { isOpenInBuilder } from '../store/open-deck'

/** A clone starts as a list and gets its cards later, so that copying waits for no network. */
export async function addCardsToClone({ id, list }: LocalDeck): Promise<void> {
  const { lookups } = await resolveDeck(parseDeckList(list).entries.map(({ name }) => name))
  const stored = getDeck(id)
  // Whoever changed or opened it meanwhile has read the list himself.
  if (stored?.list !== list || stored.entries?.length || isOpenInBuilder(id)) return
  const { leader, entries } = readList(list, findLookedUp(lookups))
  if (entries.length > 0) saveDeck({ ...stored, leader, entries })
}
