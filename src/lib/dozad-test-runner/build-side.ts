import { shuffle } from '@/lib/base/shuffle'
import { basePowerOf, cardCostOf } from '@/lib/dozad-ai/card-readers'
import {
  DEFAULT_MULLIGAN_THRESHOLD,
  decideMulligan,
  evaluateOpeningHand,
  type OpeningHandScore,
} from '@/lib/dozad-ai/opening-hand'
import type { SimCard, SimSide } from '@/lib/dozad-ai/sim-side'
import { calculateCounterValue } from '@/lib/dozad-keywords'
import type { BoardSide } from '@/lib/dozad-rules'
import type { CardLookup } from '@/lib/one-piece-cards'
import type { Chance } from '@/lib/simulator/engine/chance'
import { uid } from './sim-ids'

/** One lookup for each distinct name in a deck list. */
export type DeckLookups = ReadonlyMap<string, CardLookup>

type DeckOptions = {
  /** One name for each physical copy. Without `entries`, the deck has one copy of each card. */
  entries?: readonly string[]
}

export function lookupToSim({ card, rawName, code }: CardLookup, nextId = uid): SimCard {
  const effect = card?.effect ?? ''
  return {
    uid: nextId(),
    name: card?.name || rawName || code || 'Unknown',
    code: card?.cardCode || code || '???',
    cost: cardCostOf(card),
    power: basePowerOf(card),
    counter: calculateCounterValue(card),
    // The catalogue's editor saves this type as "DON!!"
    type: card?.type?.toUpperCase().replace('DON!!', 'DON') ?? '',
    effect,
    rested: false,
    playedThisTurn: false,
    // Searches for plain words instead of using the keyword table: a headless game has only one kind of Rush,
    // which includes [Rush: Character]
    hasRush: /\brush\b/i.test(effect),
    hasBlocker: /\bblocker\b/i.test(effect),
    color: card?.color ?? null,
  }
}

/** What happened to one deck entry. */
export type SimLoadStep = {
  iterKey: string
  lookupStatus: CardLookup['status'] | 'missing_lookup'
  sim: SimCard | null
  included: boolean
  zone: 'leader' | 'deck' | 'dropped'
  dropReason: string | null
}

/** Creates the cards of a deck. `all` is the deck without its Leader, in the order of the entries. */
export function materializeSideCards(
  lookups: DeckLookups,
  { entries }: DeckOptions = {},
  nextId = uid,
): { all: SimCard[]; leader: SimCard | null; loadSteps: SimLoadStep[] } {
  const all: SimCard[] = []
  const loadSteps: SimLoadStep[] = []
  let leader: SimCard | null = null
  for (const iterKey of entries?.length ? entries : lookups.keys()) {
    const lookup = lookups.get(iterKey)
    const sim = lookup ? lookupToSim(lookup, nextId) : null
    const dropReason = findDropReason(sim, leader !== null)
    const included = dropReason === null
    const home = sim?.type === 'LEADER' ? 'leader' : 'deck'
    if (included && home === 'leader') leader = sim
    if (included && home === 'deck') all.push(sim!)
    const lookupStatus = lookup?.status ?? 'missing_lookup'
    loadSteps.push({ iterKey, lookupStatus, sim, included, zone: included ? home : 'dropped', dropReason })
  }
  return { all, leader, loadSteps }
}

function findDropReason(card: SimCard | null, hasLeader: boolean): string | null {
  if (!card) return 'No CardLookup found for this entry key.'
  if (card.type === 'LEADER' && hasLeader) return 'Additional leader copy discarded by buildSide().'
  return card.type === 'DON' ? 'DON entry excluded by buildSide().' : null
}

/** A dry run of `buildSide`: returns the same cards without shuffling or dealing them. */
export function inspectBuildSide(
  lookups: DeckLookups,
  options?: DeckOptions,
): { leader: SimCard | null; created: SimCard[]; loadSteps: SimLoadStep[] } {
  const { all, leader, loadSteps } = materializeSideCards(lookups, options)
  return { leader, created: leader ? [leader, ...all] : all, loadSteps }
}

export type SimOpening = {
  side: BoardSide
  initialHandCodes: string[]
  initialScore: OpeningHandScore
  mulliganTaken: boolean
  mulliganReason: string
  threshold: number
  postMulliganHandCodes?: string[]
  postMulliganScore?: OpeningHandScore
  matchupProfile: string
}

export const HAND_SIZE = 5

/** Estimates a Leader's Life from its power, not from its printed Life. */
export const estimateLife = (power: number | null | undefined) => ((power ?? 0) >= 6000 ? 5 : 4)

/** Deals Life and a hand, with one mulligan at most. */
export function buildSide(
  side: BoardSide,
  lookups: DeckLookups,
  options: DeckOptions & { matchupProfile?: string; mulliganThreshold?: number },
  chance: Chance,
): { sim: SimSide; opening: SimOpening } {
  const { matchupProfile = 'default', mulliganThreshold: threshold = DEFAULT_MULLIGAN_THRESHOLD } = options
  const { all, leader } = materializeSideCards(lookups, options, chance.nextId)
  let deck = shuffle(all, chance)
  const life = deck.splice(0, estimateLife(leader?.power))
  const dealHand = () => {
    const cards = deck.splice(0, HAND_SIZE)
    const score = evaluateOpeningHand(cards, leader, { matchupProfile })
    return { cards, codes: cards.map(({ code }) => code), score }
  }

  const first = dealHand()
  const { mulligan, reason } = decideMulligan(first.score, threshold)
  if (mulligan) deck = shuffle([...first.cards, ...deck], chance)
  const kept = mulligan ? dealHand() : first
  return {
    sim: {
      side,
      deck,
      hand: kept.cards,
      life,
      leader,
      characters: [],
      stages: [],
      activeDon: 0,
      totalDon: 0,
    },
    opening: {
      side,
      initialHandCodes: first.codes,
      initialScore: first.score,
      mulliganTaken: mulligan,
      mulliganReason: reason,
      threshold,
      ...(mulligan && { postMulliganHandCodes: kept.codes, postMulliganScore: kept.score }),
      matchupProfile,
    },
  }
}
