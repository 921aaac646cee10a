/*
 * Assembles the page of one deck from the decks already loaded plus one card lookup. Entries are
 * divided by whether the lookup found their code, and the other decks are ranked by the entries
 * they have in common with this one.
 */
import type { LookUpCards } from './eco-card'
import type { EcoDeck } from './eco-deck'

export type EcoDeckDetail = NonNullable<Awaited<ReturnType<typeof buildDeckDetail>>>

/** Returns the deck with this id, its cards and related decks; `null` if `decks` doesn't contain it. */
export async function buildDeckDetail(decks: EcoDeck[], id: string, lookUp: LookUpCards) {
  const deck = decks.find((candidate) => candidate.id === id)
  if (!deck) return null
  // The leader's code joins the same lookup because its picture is needed even if the list doesn't
  // contain it.
  const cards = await lookUp([...deck.entries.map(({ code }) => code), deck.leader_code ?? ''])
  return {
    ...deck,
    cards: deck.entries.flatMap(({ code, qty }) => {
      const card = cards.get(code)
      return card ? { ...card, qty } : []
    }),
    unknownCodes: deck.entries.filter(({ code }) => !cards.has(code)),
    related: findRelatedDecks(deck, decks),
    leader_image_url: cards.get(deck.leader_code ?? '')?.image_url ?? null,
  }
}

function findRelatedDecks(deck: EcoDeck, decks: EcoDeck[]) {
  // Overlap counts entries, not copies: four copies in one entry add 1. Decks with equal overlap
  // keep their order in `decks`.
  const codes = new Set(deck.entries.map(({ code }) => code))
  return decks
    .filter((other) => other !== deck)
    .map(({ id, name, leader_name, entries }) => ({
      id,
      name,
      leader_name,
      shared: entries.filter(({ code }) => codes.has(code)).length,
    }))
    .filter(({ shared }) => shared > 0)
    .sort((a, b) => b.shared - a.shared)
    .slice(0, 6)
}
