import { ownValue } from '@/lib/base/own-keys'
import { looksLikeCardCode, type ParsedDeckList } from '@/lib/deck-parser'
import type { CardLookups } from '@/lib/one-piece-cards'
import { isLeader } from '../deck'
import { mergeAutoTags } from './auto-tags'
import type { TestDeck } from './dealing'

export function findSizeWarning(total: number): string | null {
  if (total > 60) return `Deck has ${total} cards — unusually large for most formats.`
  return total > 0 && total < 40 ? `Deck has only ${total} cards — most TCGs use 40–60.` : null
}

export function needsCodeTip(tcg: string, { entries }: ParsedDeckList): boolean {
  return tcg === 'onepiece' && entries.length >= 3 && !entries.some(({ name }) => looksLikeCardCode(name))
}

/** Removes the Leader, which a One Piece list includes but which is never shuffled into the deck. */
export function cardsToShuffle(
  tcg: string,
  cards: readonly string[],
  lookups: CardLookups,
  leaderCode?: string,
): string[] {
  if (tcg !== 'onepiece') return [...cards]
  return cards.filter((name) => {
    const card = ownValue(lookups, name)?.card
    return card ? !isLeader(card) : name !== leaderCode
  })
}

/** Returns the deck without its Leader and with automatic tags; `null` if `lookups` is for another list. */
export function withKnownCards(deck: TestDeck, lookups: CardLookups): TestDeck | null {
  if (!deck.cards.every((name) => ownValue(lookups, name))) return null
  const cards = cardsToShuffle(deck.tcg, deck.cards, lookups)
  return { ...deck, cards, tags: mergeAutoTags(deck.tags, lookups) }
}
