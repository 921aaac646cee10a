import { parseDeckList } from '@/lib/deck-parser'
import { resolveDeck } from '@/lib/one-piece-cards'
import { findLookedUp, readList } from '../read-list'
import { getDeck, saveDeck } from '../store/holvane-decks'
import type { LocalDeck } from '../store/local-deck'
import { isOpenInBuilder } from '../store/open-deck'

/** Adds a cloned deck's cards. Cloning saves only the list, so that it needn't wait for the network. */
export async function addCardsToClone({ id, list }: LocalDeck): Promise<void> {
  const { lookups } = await resolveDeck(parseDeckList(list).entries.map(({ name }) => name))
  const stored = getDeck(id)
  // If the clone was changed or opened during the lookup, its cards have already been read from the list.
  if (stored?.list !== list || stored.entries?.length || isOpenInBuilder(id)) return
  const { leader, entries } = readList(list, findLookedUp(lookups))
  if (entries.length > 0) saveDeck({ ...stored, leader, entries })
}
