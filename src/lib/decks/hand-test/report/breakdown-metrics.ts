import { type BreakdownMetrics, toScore } from '../hand-evaluation'
import type { HandFacts } from './hand-facts'

/** Keep the order of the terms: floating-point sums depend on it, so exact halves might round differently. */
export function computeBreakdownMetrics(hand: HandFacts): BreakdownMetrics {
  const size = Math.max(1, hand.size)
  const earlyRatio = hand.early / size
  const highRatio = hand.high / size
  const trainerBonus = hand.tcg === 'pokemon' ? hand.trainers * 4 : 0
  return {
    curveQuality: toScore(60 + earlyRatio * 60 - highRatio * 70 - hand.bricks * 6 + resourceBonus(hand)),
    consistency: toScore(35 + hand.consistencyCount * 14 - hand.bricks * 5 + trainerBonus),
    defense: toScore(30 + (hand.counters + hand.counters2k * 1.2 + hand.defensive) * 11 + hand.removal * 4),
    lateGameWeight: toScore(20 + highRatio * 80 + hand.finishers * 8 - earlyRatio * 25),
  }
}

/** Returns points for lands, Basics or ink: the resources that other games need to play cards at all. */
function resourceBonus(hand: HandFacts): number {
  if (hand.tcg === 'mtg') return hand.hasHealthyMana ? 15 : -20
  if (hand.hasNoBasic) return -40
  if (hand.hasSeveralBasics || hand.hasPlentyOfInk) return 10
  return hand.tcg === 'lorcana' && hand.inkable === 0 ? -25 : 0
}
