/*
 * Advises keeping or redrawing a hand. A Pokémon hand without a Basic is decided at once; for
 * others, each problem found adds pressure, and the total is compared with a fixed limit. The same
 * total also gives the confidence, while the reasons come from the terms that applied or, for a
 * kept hand, from its good points.
 */
import { clamp } from '@/lib/base/clamp'
import type { BreakdownMetrics, MulliganRecommendation } from '../hand-evaluation'
import { applicableTexts, type HandFacts } from './hand-facts'

const MULLIGAN_FROM = 50
const MOST_REASONS = 4

export function recommendMulligan(
  score: number,
  hand: HandFacts,
  metrics: BreakdownMetrics,
): MulliganRecommendation {
  if (hand.hasNoBasic) {
    return { action: 'MULLIGAN', confidence: 100, reasons: ['No Basic Pokémon — forced mulligan'] }
  }

  // Keep this order: floating-point sums depend on it, so exact halves might round differently.
  const terms = [
    { when: hand.hasNoLand && hand.size >= 5, pressure: 55, reason: 'No lands' },
    { when: hand.isManaFlooded, pressure: 35, reason: 'Mana flood' },
    { when: score < 60, pressure: 0.7 * (60 - score) },
    { when: score < 30, pressure: 0, reason: 'Hand score below playable threshold' },
    { when: score >= 30 && score < 45, pressure: 0, reason: 'Hand score in risky range' },
    { when: metrics.curveQuality < 40, pressure: 10, reason: 'Weak curve quality' },
    { when: metrics.consistency < 35, pressure: 12, reason: 'Low consistency — no search piece' },
    { when: hand.early === 0, pressure: 10, reason: 'No early play' },
    { when: hand.bricks >= 2, pressure: 10, reason: `${hand.bricks} bricks in hand` },
    { when: hand.finishers >= 2 && hand.early === 0, pressure: 8, reason: 'Finishers stuck, no setup' },
  ].filter(({ when }) => when)
  // A score of 40 adds 0.7 * 20 = 14. With no early play and two bricks, but no other problem, the
  // total is 34, so the hand is kept with confidence 66. Terms with pressure 0 just supply a
  // reason, as the score's own pressure is already counted.
  const pressure = terms.reduce((sum, term) => sum + term.pressure, 0)
  if (pressure >= MULLIGAN_FROM) {
    // Terms without a reason drop out before the cut, and the order of the terms decides which
    // four reasons remain.
    const reasons = terms.flatMap(({ reason }) => reason ?? []).slice(0, MOST_REASONS)
    return { action: 'MULLIGAN', confidence: clamp(Math.round(pressure), 0, 99), reasons }
  }

  const reasons = applicableTexts([
    [hand.searchers >= 1, 'Searcher in hand'],
    [hand.early >= 1 && hand.counterOptions >= 1, 'Early play + defense'],
    [score >= 70, `Strong score (${score})`],
    [metrics.consistency >= 65, 'High consistency'],
  ])
  if (reasons.length === 0) reasons.push('Workable opener, no critical gaps')
  // Pressure is below 50 here, so the confidence lies between 50 and 99; 100 is left to the forced
  // mulligan.
  return { action: 'KEEP', confidence: clamp(Math.round(100 - pressure), 0, 99), reasons }
}
