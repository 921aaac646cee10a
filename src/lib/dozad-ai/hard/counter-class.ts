/*
 * Decides how reluctant the defender should be to spend each hand card as a counter. Cost, power
 * and useful effects raise a card's score, while duplicates and plain small bodies lower it, and
 * the score then maps to one of four classes. Classifying a whole hand adds the copy counts, so a
 * card's class can change as the hand does.
 */
import { isBlocker, isEvent } from '../card-readers'
import { explainTerms, firstOf } from '../score-sheet'
import type { SimCard } from '../sim-side'
import { DRAW_RX, FINISHER_RX, REMOVAL_RX, SEARCH_RX } from './text-tests'

export type HandCard = Pick<SimCard, 'uid' | 'name' | 'cost' | 'power' | 'counter' | 'type' | 'effect'>

/** The order in which cards are spent as counters. */
export const CLASS_ORDER = { disposable: 0, standard: 1, high_value: 2, critical: 3 }

export type CounterCardClass = keyof typeof CLASS_ORDER

export type ClassifiedCard = HandCard & { klass: CounterCardClass; score: number }

/** Rates how valuable it is to keep a card instead of spending it as a counter. */
export function classifyCounterCard(
  card: HandCard,
  { copiesInHand }: { copiesInHand: number },
): { klass: CounterCardClass; score: number; reasons: string[] } {
  const { cost, power, counter, effect } = card
  // Example: a searcher with cost 5 and power 6000 scores 6 + 3 + 8 = 17, which is high value.
  // Being a blocker too would lift it to 22, critical.
  const { score, reasons } = explainTerms([
    firstOf(
      [`cost ${cost}`, 10, cost >= 6],
      [`cost ${cost}`, 6, cost >= 4],
      [`cost ${cost}`, 2, cost >= 2],
      [`low cost ${cost}`, 0],
    ),
    firstOf([`power ${power}`, 6, power >= 7000], [`power ${power}`, 3, power >= 5000]),
    ['searcher', 8, SEARCH_RX.test(effect)],
    ['draw', 4, DRAW_RX.test(effect)],
    ['removal', 7, REMOVAL_RX.test(effect)],
    ['finisher', 6, FINISHER_RX.test(effect)],
    ['blocker', 5, isBlocker(card)],
    ['premium event', 3, isEvent(card) && counter >= 2000],
    firstOf(['3+ copies', -6, copiesInHand >= 3], ['2 copies', -3, copiesInHand === 2]),
    ['vanilla 1k body', -5, counter === 1000 && cost <= 2 && power < 4000 && !effect],
  ])
  return { klass: classOf(score), score, reasons }
}

/**
 * The limits are inclusive, and negative scores fall into disposable.
 */
function classOf(score: number): CounterCardClass {
  if (score >= 18) return 'critical'
  if (score >= 11) return 'high_value'
  return score >= 4 ? 'standard' : 'disposable'
}

export function classifyHand(hand: readonly HandCard[]): ClassifiedCard[] {
  return hand.map((card) => {
    // Copies are matched by name and include the card itself, so a unique card gets 1 and no
    // deduction. Both cards of a pair lose 3 points.
    const copiesInHand = hand.filter(({ name }) => name === card.name).length
    const { klass, score } = classifyCounterCard(card, { copiesInHand })
    return { ...card, klass, score }
  })
}
