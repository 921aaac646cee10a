/*
 * Rates a Lorcana hand by how many cards can become ink, and by its early and late plays.
 */
import {
  commonCounts,
  count,
  countEarly,
  countHigh,
  type HandCard,
  named,
  type ScoreSheet,
  tagged,
} from './score-sheet'

export function evalLorcana(hand: HandCard[]): ScoreSheet {
  const common = commonCounts(hand)
  const early = countEarly(hand, 3)
  const high = countHigh(hand, 6)
  // A card tagged as a brick counts as uninkable too, so it costs its 8 points and also lowers the
  // inkable count.
  const uninkable = count(hand, named('uninkable', 'non-ink'), tagged('Brick'))
  // Cards not recognized as uninkable count as inkable. Three uninkable cards out of seven leave
  // four, so the +10 and -14 findings both apply.
  const inkable = hand.length - uninkable
  return {
    stats: { ...common, early, high, inkable, uninkable },
    cardPoints: early * 3 - high * 2 - common.bricks * 8,
    findings: [
      { when: inkable >= 3, points: 10, positive: `${inkable} inkable cards for ink ramp` },
      { when: uninkable >= 3, points: -14, warning: `${uninkable} uninkable cards — ink-starved risk` },
      { when: early >= 2, positive: 'Early curve plays available' },
      { when: high >= 3, points: -10, warning: 'Heavy late-game hand — slow opener' },
    ],
    hints: { great: inkable >= 4 && early >= 2 && 'Strong Opener', bad: inkable === 0 && 'Dead Opener' },
  }
}
