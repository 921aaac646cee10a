/*
 * Computes which cards accompany a leader, how often, and what an average deck of that leader
 * holds. The decks are filtered by leader, their card uses counted and sorted, and all rows
 * fetched in one lookup. The same uses then feed both the frequencies and the averages.
 */
import { type CardRole, type CardRows, classifyCardRoles, type LookUpCards } from './eco-card'
import type { EcoDeck } from './eco-deck'
import { byDeckCount, type CardUse, countCardUses } from './rankings'

export type LeaderArchetypeStats = Awaited<ReturnType<typeof buildLeaderStats>>
export type CardFrequency = LeaderArchetypeStats['core'][number]

/** Minimum number of decks for each list: with fewer, one player's taste would pass for the archetype's. */
const DECKS_FOR_CORE = 3
const DECKS_FOR_TECH = 5

/** Returns which cards the decks of one leader usually contain. */
export async function buildLeaderStats(decks: EcoDeck[], code: string, lookUp: LookUpCards) {
  // The comparison below is exact and canonicalArchetype upper-cases leader codes, so a lower-case
  // argument would match no deck.
  const leaderCode = code.toUpperCase()
  const led = decks.filter((deck) => deck.leader_code === leaderCode)
  // The leader is left out because a list may contain it, and it would then rank among the cards
  // played with it.
  const uses = countCardUses(led)
    .filter((use) => use.code !== leaderCode)
    .sort(byDeckCount)
  const cards = await lookUp([leaderCode, ...uses.map((use) => use.code)])

  const frequencies = uses.map(({ code, deckCount }) => {
    const card = cards.get(code)
    return {
      code,
      name: card?.name ?? null,
      image_url: card?.image_url ?? null,
      deckCount,
      appearance: divide(deckCount * 100, led.length),
      roles: classifyCardRoles(card),
    }
  })
  const core = frequencies.filter(({ appearance }) => appearance >= 80)
  // Cards from 50 up to just under 80 percent are in neither list, but stay in
  // `usuallyPlayedWith`. In 5 decks, a card in 4 is core (80) and a card in 2 is tech (40).
  const tech = frequencies.filter(({ appearance }) => appearance >= 10 && appearance < 50)
  return {
    leader: cards.get(leaderCode) ?? null,
    leaderCode,
    deckCount: led.length,
    averages: averageDecks(uses, cards, led.length),
    core: led.length >= DECKS_FOR_CORE ? core : [],
    tech: led.length >= DECKS_FOR_TECH ? tech : [],
    usuallyPlayedWith: frequencies,
  }
}

function averageDecks(uses: CardUse[], cards: CardRows, deckCount: number) {
  const played = uses.map(({ code, totalCopies }) => ({
    copies: totalCopies,
    cost: cards.get(code)?.cost ?? null,
    roles: classifyCardRoles(cards.get(code)),
  }))
  // A card without a known cost is left out, since counting it as 0 would lower the average. A
  // real cost of 0 stays in.
  const costed = played.flatMap(({ cost, copies }) => (cost === null ? [] : { cost, copies }))
  // Counts copies, not different cards: 23 copies in 4 decks are 5.75, shown as 5.8. A card with
  // several roles counts towards each.
  const perDeck = (role: CardRole) =>
    divide(sum(played.filter(({ roles }) => roles.includes(role)).map(({ copies }) => copies)), deckCount)
  // The cost is weighted by copies: 4 copies at 2 and 2 copies at 5 give 18 / 6 = 3.
  return {
    cost: divide(
      sum(costed.map(({ cost, copies }) => cost * copies)),
      sum(costed.map(({ copies }) => copies)),
    ),
    counters2k: perDeck('counter2k'),
    searchers: perDeck('searcher'),
    removal: perDeck('removal'),
    finishers: perDeck('finisher'),
  }
}

/**
 * Starting from 0 lets an empty list through, and `divide` then returns 0 instead of NaN.
 */
const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)

/** Divides and rounds half up to one decimal. Multiplying before the division keeps halves exact. */
const divide = (amount: number, count: number) => (count === 0 ? 0 : Math.round((amount * 10) / count) / 10)
