import { shuffle } from '@/lib/base/shuffle'
import type { CardTagMap } from './card-tags'
import { evaluateHand } from './evaluate-hand'
import type { HandTone } from './hand-evaluation'

export const OPENING_HAND_SIZE = 5
export const AUTO_TEST_SIZES = [10, 50, 100]

/** The cards to shuffle, and the game and tags by which their hands are graded. */
export type TestDeck = { cards: readonly string[]; tcg: string; tags: CardTagMap }

export type ToneCounts = { strong: number; playable: number; risky: number; brick: number }

export type HandTally = {
  /** Number of hands dealt, including mulligans. */
  hands: number
  mulligans: number
  strongStreak: number
  bestStreak: number
  buckets: ToneCounts
}

export type AutoTestResult = ToneCounts & { runs: number; avgScore: number }

const BUCKETS: Record<HandTone, keyof ToneCounts> = {
  great: 'strong',
  good: 'playable',
  warn: 'risky',
  bad: 'brick',
}

export const EMPTY_TALLY: HandTally = {
  hands: 0,
  mulligans: 0,
  strongStreak: 0,
  bestStreak: 0,
  buckets: { strong: 0, playable: 0, risky: 0, brick: 0 },
}

export function dealOpeningHand({ cards, tcg, tags }: TestDeck, random: () => number) {
  const shuffled = shuffle(cards, { random })
  const hand = shuffled.slice(0, OPENING_HAND_SIZE)
  return { hand, remaining: shuffled.slice(OPENING_HAND_SIZE), evaluation: evaluateHand(tcg, hand, tags) }
}

export type DealtCards = { hand: string[]; remaining: string[] }

/** Removes cards that should not have been shuffled in, and refills the hand from the top of the deck. */
export function keepDealtCards(
  { hand, remaining }: DealtCards,
  keep: (cards: string[]) => string[],
): DealtCards {
  const kept = keep([...hand, ...remaining])
  return { hand: kept.slice(0, hand.length), remaining: kept.slice(hand.length) }
}

export function recordVerdict(tally: HandTally, tone: HandTone, isMulligan: boolean): HandTally {
  const bucket = BUCKETS[tone]
  const strongStreak = tone === 'great' ? tally.strongStreak + 1 : 0
  return {
    hands: tally.hands + 1,
    mulligans: tally.mulligans + Number(isMulligan),
    strongStreak,
    bestStreak: Math.max(tally.bestStreak, strongStreak),
    buckets: { ...tally.buckets, [bucket]: tally.buckets[bucket] + 1 },
  }
}

export type SessionHand = {
  tone: HandTone
  isMulligan: boolean
  /**
   * The deck in the order dealt. Set only if the hand was graded before the card lookup, which may add tags.
   */
  unknownDeck?: TestDeck
}

export const tallyHands = (session: SessionHand[]) =>
  session.reduce((tally, { tone, isMulligan }) => recordVerdict(tally, tone, isMulligan), EMPTY_TALLY)

/**
 * Regrades the hands that were dealt before the card lookup. `complete` returns `null` for a deck whose cards
 * are still unknown.
 */
export function regradeHands(
  session: SessionHand[],
  complete: (deck: TestDeck) => TestDeck | null,
): SessionHand[] {
  return session.map((hand) => {
    const deck = hand.unknownDeck && complete(hand.unknownDeck)
    if (!deck) return hand
    const cards = deck.cards.slice(0, OPENING_HAND_SIZE)
    return { tone: evaluateHand(deck.tcg, cards, deck.tags).tone, isMulligan: hand.isMulligan }
  })
}

export function autoTest(deck: TestDeck, runs: number, random: () => number): AutoTestResult {
  const counts = { ...EMPTY_TALLY.buckets }
  let scores = 0
  for (let run = 0; run < runs; run++) {
    const { tone, score } = dealOpeningHand(deck, random).evaluation
    counts[BUCKETS[tone]] += 1
    scores += score
  }
  return { runs, ...counts, avgScore: Math.round(scores / runs) }
}

/** Counts the hands for "Brick %", which includes the risky ones. */
export const weakHands = ({ risky, brick }: ToneCounts) => risky + brick
