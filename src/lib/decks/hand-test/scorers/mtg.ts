/*
 * Rates a Magic hand mainly by its land count, with smaller adjustments for early plays, expensive
 * cards and bricks.
 */
import {
  commonCounts,
  count,
  countEarly,
  countHigh,
  type HandCard,
  named,
  type ScoreSheet,
} from './score-sheet'

export function evalMtg(hand: HandCard[]): ScoreSheet {
  const common = commonCounts(hand)
  const { size, bricks } = common
  const early = countEarly(hand, 2)
  const high = countHigh(hand, 5)
  // Lands are recognized by these words in `named`, not by a tag.
  const lands = count(hand, named('island', 'mountain', 'forest', 'plains', 'swamp', 'land'))
  // `toHandFacts` uses the same range for the metrics and texts, so change both together. One land
  // earns neither the bonus nor the screw or flood penalty; two lands with three high-cost cards
  // get both +14 and -8.
  const hasHealthyMana = lands >= 2 && lands <= 4
  return {
    stats: { ...common, early, high, lands },
    cardPoints: early * 3 - high * 2 - bricks * 10,
    findings: [
      { when: lands === 0 && size >= 5, points: -30, warning: 'Mana screw — no lands' },
      { when: lands >= 5, points: -20, warning: 'Mana flood — too many lands' },
      { when: hasHealthyMana, points: 14, positive: `${lands} lands — healthy mana base` },
      { when: early >= 2, positive: 'Early plays available' },
      { when: high >= 3 && lands <= 2, points: -8, warning: 'Top-heavy curve with limited mana' },
      { when: bricks >= 2, warning: `${bricks} bricks in hand` },
    ],
    hints: {
      great: hasHealthyMana && early >= 2 && 'Excellent Curve',
      bad: (lands === 0 || lands >= 5) && 'Dead Opener',
    },
  }
}
