/*
 * Rates a One Piece hand by the roles its cards fill. Tag and cost counts become points for setup
 * and answers, less a burden for slow or dead cards; findings then reward or punish the
 * combination as a whole. The same counts go out as `stats`, from which the rest of the report is
 * built.
 */
import {
  commonCounts,
  count,
  countEarly,
  countHigh,
  type HandCard,
  type ScoreSheet,
  tagged,
} from './score-sheet'

export function evalOnePiece(hand: HandCard[]): ScoreSheet {
  // The common counts are spread first, so the counts below take precedence where both define a
  // key.
  const stats = {
    ...commonCounts(hand),
    early: countEarly(hand, 3),
    high: countHigh(hand, 7),
    starters: count(hand, tagged('Starter')),
    searchers: count(hand, tagged('Searcher')),
    counters: count(hand, tagged('Counter')),
    counters2k: count(hand, tagged('2k Counter')),
    defensive: count(hand, tagged('Defensive')),
    removal: count(hand, tagged('Removal')),
    engines: count(hand, tagged('Engine')),
    finishers: count(hand, tagged('Finisher')),
    events: count(hand, tagged('Event')),
  }
  const {
    size,
    early,
    high,
    starters,
    searchers,
    counters2k,
    defensive,
    engines,
    finishers,
    events,
    bricks,
  } = stats
  // A card with both counter tags counts as two options, but scores only once, with the higher points.
  const counterOptions = stats.counters + counters2k
  // Subtracting the 2k counters leaves the cards with just the plain tag. One card with both tags
  // and one plain counter give 2 - 1 = 1, so they score 6 + 4 = 10 points, though `counterOptions`
  // is 3.
  const smallCounters = count(hand, tagged('Counter', '2k Counter')) - counters2k

  // A starter counts as an early play whatever its cost, and as consistency below, so one starter
  // and one counter already make a balanced hand.
  const hasEarly = early + starters >= 1
  const hasConsistency = searchers + engines + starters >= 1
  const hasDefense = counterOptions + defensive >= 1
  const isBalanced = hasEarly && hasConsistency && hasDefense

  // Roles add up: a starter that is also an early play earns 6 + 2 points.
  const setupPoints = starters * 6 + searchers * 5 + engines * 5 + early * 2
  const answerPoints = counters2k * 6 + smallCounters * 4 + defensive * 3 + stats.removal * 3
  // A high-cost card costs 3 points here, and from the third on the finding takes another 8 for
  // the hand.
  const burden = bricks * 11 + high * 3 + events
  // One starter, one searcher, two early plays, one 2k counter, one plain counter and one
  // high-cost card, with no overlapping counter tags, give 15 + 10 - 3 = 22 points. The balance
  // bonus adds 10, so the score is 82 and the verdict 'Strong Opener'.
  return {
    stats,
    cardPoints: setupPoints + answerPoints - burden,
    findings: [
      { when: finishers >= 2, points: -6, warning: `${finishers} finishers stuck in opener` },
      { when: isBalanced, points: 10, positive: 'Balanced opener: early play, consistency, and defense' },
      { when: !hasEarly, points: -8, warning: 'No early play available' },
      { when: !hasConsistency, points: -4, warning: 'No searcher or engine to find pieces' },
      { when: !hasDefense && size >= 5, points: -5, warning: 'No counter/defensive option' },
      { when: early >= 3, points: 4, positive: `${early} early plays — aggressive curve` },
      { when: counterOptions >= 3, points: 4, positive: `${counterOptions} counter options for defense` },
      { when: high >= 3, points: -8, warning: `${high} high-cost cards clogging the hand` },
      { when: events >= 3, points: -6, warning: `${events} events — too reactive to start` },
      { when: bricks >= 2, points: -6, warning: `${bricks} cards tagged as bricks` },
    ],
    hints: {
      great: isBalanced && bricks === 0 && 'Strong Opener',
      aggressive: early >= 3 && hasDefense && 'Aggressive Start',
      defensive: counterOptions + defensive >= 3 && 'Defensive Opener',
      bad: !hasEarly && high >= 3 && 'Dead Opener',
    },
  }
}
