/*
 * Deals each starter deck from its simulated load and records which source every card came from.
 * Loading gathers the decks, the source per code and a random seed; building is then a pure
 * replay, so the same input gives the same hands, life and decks. Within `deal` the order of steps
 * matters, because life and hand are taken out of the same shuffled array that ends up as the
 * remaining deck.
 */
import { countWhere } from '@/lib/base/count-where'
import { shuffle } from '@/lib/base/shuffle'
import { sumOf } from '@/lib/base/sum-of'
import type { SimCard } from '@/lib/dozad-ai/sim-side'
import { estimateLife, HAND_SIZE } from '@/lib/dozad-test-runner/build-side'
import { type Chance, createChance, freshSeed } from '@/lib/simulator/engine/chance'
import { nameDeckAndLeader } from '../lines/line-check'
import { type LoadedDeck, leaderOf, loadDecksOrThrow } from '../loaded-deck'
import { type DeckRun, lookUpEach } from '../map-sequentially'
import { countSources, probeCardSource, type SourceTag } from '../query-sources'
import { isDeclaredLeaderOf } from '../starter-lines'

export const DECK_REALITY_AUDIT_STORAGE_KEY = 'dozad_deck_reality_audit_v1'

type Zone = 'leader' | 'hand' | 'life' | 'deck'
export type RealityCard = {
  uid: string
  code: string
  name: string
  type: string
  source: SourceTag
  zone: Zone
}
export type DeckRealityAudit = ReturnType<typeof buildDeckReality>
export type DeckRealityDeck = ReturnType<typeof deal>

export async function loadDeckReality(run: DeckRun) {
  const decks = await loadDecksOrThrow(run, 'deck-reality-audit', { namesDeck: true })
  // The codes are in upper case here and again in `toCard`, because the source map is read by that
  // key. Steps without a SimCard contribute no code.
  const codes = decks.flatMap(({ loadSteps }) =>
    loadSteps.flatMap(({ sim }) => sim?.code.toUpperCase() ?? []),
  )
  // Drawing the seed during loading keeps randomness out of `buildDeckReality`.
  return { decks, sources: await lookUpEach(run, codes, probeCardSource), seed: freshSeed() }
}

export const loadingOrder = ({
  leader,
  hand,
  life,
  deck,
}: { leader: RealityCard | null } & Record<'hand' | 'life' | 'deck', RealityCard[]>) => [
  ...(leader ? [leader] : []),
  ...hand,
  ...life,
  ...deck,
]

export const writeSourceMix = ({ sourceCounts: { override, backend, external, none } }: DeckRealityDeck) =>
  `${override}/${backend}/${external}/${none}`

/** Deals a deck as the simulator does, but without a mulligan. */
function deal(loaded: LoadedDeck, toCard: (sim: SimCard) => Omit<RealityCard, 'zone'>, chance: Chance) {
  // `toCard` numbers dropped copies, too, so a gap in the uids shows where a copy was dropped.
  const steps = loaded.loadSteps.flatMap(({ sim, zone }) => (sim ? { zone, card: toCard(sim) } : []))
  const cardsIn = (zone: Zone) =>
    steps.filter((step) => step.zone === zone).map(({ card }): RealityCard => ({ ...card, zone }))
  // Only the first leader is used, and a deck without one gets null and later counts as a
  // mismatch.
  const leader = cardsIn('leader')[0] ?? null
  const deck = shuffle(cardsIn('deck'), chance)
  // Read before the draws, since `draw` removes cards from `deck`. From 50 cards with 5 life and a
  // hand of 5, `deckSize` stays 50 while `deck` ends with 40.
  const deckSize = deck.length
  const draw = (count: number, zone: Zone) => deck.splice(0, count).map((card) => ({ ...card, zone }))
  // Life comes off the top before the hand. Swapping the two draws would deal other cards for the
  // same seed.
  const life = draw(estimateLife(leaderOf(loaded)?.power), 'life')
  const hand = draw(HAND_SIZE, 'hand')
  // Has to follow the draws, so that each card is listed once in its final zone.
  const cards = loadingOrder({ leader, hand, life, deck })
  return {
    ...nameDeckAndLeader(loaded.deck),
    leader,
    hand,
    life,
    deck,
    deckSize,
    totalLoaded: cards.length,
    top50: cards.slice(0, 50),
    sourceCounts: countSources(cards.map(({ source }) => source)),
    leaderMatchesDeclared: leader !== null && isDeclaredLeaderOf(loaded.deck, leader.code),
  }
}

export const countWrongLeaders = (decks: DeckRealityDeck[]) =>
  countWhere(decks, (deck) => !deck.leaderMatchesDeclared)

export function buildDeckReality(input: Awaited<ReturnType<typeof loadDeckReality>>, now: Date) {
  // All decks share one chance, so the deal of a deck depends on the decks before it as well as on
  // the seed.
  const chance = createChance(input.seed)
  // The counter runs on across decks, which keeps the uids unique in the whole report.
  let created = 0
  function toCard({ code: written, name, type }: SimCard) {
    const code = written.toUpperCase()
    // A code missing from the source map is counted under 'none'.
    return { uid: `dra-${++created}`, code, name, type, source: input.sources.get(code) ?? 'none' }
  }
  const decks = input.decks.map((loaded) => deal(loaded, toCard, chance))
  const mix = decks.map((deck) => `${deck.deckId}=${writeSourceMix(deck)}`).join('; ')
  return {
    generatedAt: now.getTime(),
    decks,
    summary: `Loaded ${decks.length} starter decks through the live simulator pipeline (${sumOf(decks, (deck) => deck.totalLoaded)} SimCards total). Leader-code mismatches vs declared: ${countWrongLeaders(decks)}. Source mix (override/backend/external/none): ${mix}`,
  }
}
