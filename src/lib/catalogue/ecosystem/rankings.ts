import { groupBy } from '@/lib/base/group-by'
import type { ArchetypeInfo } from './archetype'
import { countCopies, type EcoDeck } from './eco-deck'

// Decks are passed newest first. All sorts here are stable, so equal items stay in order of appearance.

export type CardUse = { code: string; deckCount: number; totalCopies: number }

/**
 * Counts each card's uses, in order of appearance. A deck counts once, even if several lines name the card.
 */
export function countCardUses(decks: readonly EcoDeck[]): CardUse[] {
  const uses = new Map<string, CardUse>()
  for (const deck of decks) {
    for (const [code, lines] of groupBy(deck.entries, (entry) => entry.code)) {
      const use = uses.get(code) ?? { code, deckCount: 0, totalCopies: 0 }
      use.deckCount += 1
      use.totalCopies += countCopies(lines)
      uses.set(code, use)
    }
  }
  return [...uses.values()]
}

export const byDeckCount = (a: { deckCount: number }, b: { deckCount: number }) => b.deckCount - a.deckCount

/** Returns the decks that contain a card, and the other cards in them, starting with the most common. */
export function findPlay(decks: readonly EcoDeck[], code: string) {
  const containing = decks.filter((deck) => deck.entries.some((entry) => entry.code === code))
  const uses = countCardUses(containing)
  return {
    containing,
    totalCopies: uses.find((use) => use.code === code)?.totalCopies ?? 0,
    pairings: uses
      .filter((use) => use.code !== code)
      .sort(byDeckCount)
      .map((use) => ({ code: use.code, sharedDecks: use.deckCount })),
  }
}

/** Ranks archetypes by their number of decks. Each is described by its newest deck. */
export function rankArchetypes(ofEachDeck: readonly ArchetypeInfo[]) {
  return [...groupBy(ofEachDeck, ({ key }) => key).values()]
    .map((group) => ({ ...group[0]!, deckCount: group.length }))
    .sort(byDeckCount)
}
