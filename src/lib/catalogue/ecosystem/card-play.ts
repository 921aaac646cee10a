/*
 * Works out how often a card is played in the given decks and what is played beside it. Both
 * builders reduce the printing to its playable base code, let findPlay select the decks and
 * partner cards, and then fetch the rows in a single lookup. The listing version adds tags and
 * archetypes, while the version for the card's page returns some of the decks themselves.
 */
import { getPlayableBaseCode } from '@/lib/catalogue/cards/card-keys'
import { canonicalArchetype } from './archetype'
import type { LookUpCards } from './eco-card'
import type { EcoDeck } from './eco-deck'
import { findPlay, rankArchetypes } from './rankings'

export type ListingIntelligence = Awaited<ReturnType<typeof buildListingIntelligence>>
export type CardEcosystem = Awaited<ReturnType<typeof buildCardEcosystem>>
export type MetaTag = 'META_STAPLE' | 'HOT' | 'RISING' | 'TECH_CARD' | 'BENCHMARKED'

/** Returns statistics on how a card is played, for the page of a listing. */
export async function buildListingIntelligence(decks: EcoDeck[], printing: string, lookUp: LookUpCards) {
  const code = getPlayableBaseCode(printing)
  const { containing, totalCopies, pairings } = findPlay(decks, code)
  // Cutting the list before the lookup keeps the request to seven codes at most.
  const paired = pairings.slice(0, 6)
  const cards = await lookUp([code, ...paired.map((pair) => pair.code)])
  return {
    card: cards.get(code) ?? null,
    totalDecksScanned: decks.length,
    deckCount: containing.length,
    totalCopies,
    tags: tagCard(containing, decks.length),
    archetypes: rankArchetypes(
      containing.map((deck) => canonicalArchetype(deck.leader_code, deck.leader_name)),
    )
      .slice(0, 4)
      .map(({ key, label, leaderCode, deckCount }) => ({ key, label, leaderCode, deckCount })),
    pairedCards: paired.flatMap((pair) => {
      // A partner that the catalogue lacks is dropped and not replaced, so fewer than six may
      // remain.
      const card = cards.get(pair.code)
      return card ? { ...card, sharedDecks: pair.sharedDecks } : []
    }),
  }
}

function tagCard(containing: EcoDeck[], scanned: number): MetaTag[] {
  // Without this exit, a card in no deck would be tagged TECH_CARD.
  if (containing.length === 0) return []
  const popularity = tagPopularity(containing.length, scanned)
  // One deck with one matching tag is enough, in any letter case.
  const isBenchmarked = containing.some(({ tags }) => tags.some((tag) => /benchmark/i.test(tag)))
  return isBenchmarked ? [popularity, 'BENCHMARKED'] : [popularity]
}

function tagPopularity(deckCount: number, scanned: number): MetaTag {
  // The share counts only from five decks on: 5 of 20 decks is a staple, 4 of 10 is RISING, and 8
  // of 100 is HOT through the next check.
  if (deckCount >= 5 && deckCount / scanned >= 0.25) return 'META_STAPLE'
  if (deckCount >= 8) return 'HOT'
  return deckCount >= 3 ? 'RISING' : 'TECH_CARD'
}

/** Returns statistics on how a card is played, for its own page. */
export async function buildCardEcosystem(decks: EcoDeck[], printing: string, lookUp: LookUpCards) {
  const code = getPlayableBaseCode(printing)
  const { containing, pairings } = findPlay(decks, code)
  // Unlike in the listing version, partners without a row stay in the result, with a null name and
  // picture.
  const paired = pairings.slice(0, 8)
  const cards = await lookUp([code, ...paired.map((pair) => pair.code)])
  return {
    card: cards.get(code) ?? null,
    decks: containing.slice(0, 12),
    deckCount: containing.length,
    pairedCodes: paired.map((pair) => ({
      ...pair,
      name: cards.get(pair.code)?.name ?? null,
      image_url: cards.get(pair.code)?.image_url ?? null,
    })),
    totalDecksScanned: decks.length,
  }
}
