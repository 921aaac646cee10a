/*
 * Rates a hand by counting its tags, then returns counts, points, findings and hints for
 * `finalize` to turn into a verdict.
 */
import { commonCounts, count, type HandCard, type ScoreSheet, tagged } from './score-sheet'

/** Scores a hand of a game that has no scorer of its own, by the cards' tags and the number of duplicates. */
export function evalGeneric(hand: HandCard[]): ScoreSheet {
  const common = commonCounts(hand)
  const { bricks } = common
  // A card with two of these tags counts once, so it earns the 4 points a single time.
  const actionable = count(hand, tagged('Starter', 'Engine', 'Searcher', 'Removal'))
  const defensive = count(hand, tagged('Counter', '2k Counter', 'Defensive'))
  const early = count(hand, tagged('Low Cost'))
  const high = count(hand, tagged('High Cost'))
  // Counts surplus copies: seven cards with four names give 3, just enough for the penalty.
  const duplicates = common.size - common.unique
  // Three actionable, one defensive, two early and one high-cost card give 12 + 3 + 4 - 2 = 17
  // points, hence a score of 67 if no penalty applies.
  return {
    stats: { ...common, early, high, defensive },
    cardPoints: actionable * 4 + defensive * 3 + early * 2 - high * 2 - bricks * 10,
    findings: [
      { when: duplicates >= 3, points: -8, warning: `${duplicates} duplicate copies in opener` },
      { when: actionable >= 2, positive: `${actionable} actionable cards tagged` },
      { when: defensive >= 1, positive: 'Defensive option available' },
      { when: early >= 2, positive: 'Early plays available' },
      { when: high >= 3, warning: `${high} high-cost cards` },
      { when: bricks >= 2, warning: `${bricks} bricks in hand` },
    ],
    hints: {
      great: actionable >= 2 && defensive >= 1 && bricks === 0 && 'Strong Opener',
      bad: bricks >= 3 && 'Dead Opener',
    },
  }
}
