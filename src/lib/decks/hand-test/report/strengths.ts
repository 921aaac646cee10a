/*
 * Condenses the hand's facts into two short lists. Fixed conditions are tested in order, and the
 * scorer's own texts step in only for a list that would otherwise be empty.
 */
import { applicableTexts, type HandFacts } from './hand-facts'

/**
 * Applies to each list separately.
 */
const MOST_LINES = 5

/** Returns the hand's strengths and weaknesses. If no line applies, the scorer's first finding is used. */
export function buildStrengthsWeaknesses(hand: HandFacts, positives: string[], warnings: string[]) {
  const strengths = applicableTexts([
    [hand.searchers >= 1, 'Search piece available'],
    [hand.early >= 1 || hand.starters >= 1, 'Early play available'],
    [hand.counterOptions >= 1, 'Defensive counter present'],
    [hand.engines >= 1, 'Engine card to refuel'],
    [hand.counters2k >= 2, 'Multiple 2k counters for late-game defense'],
    [hand.removal >= 1, 'Removal answer in hand'],
    [hand.hasSeveralBasics, 'Multiple Basic Pokémon for setup'],
    [hand.hasHealthyMana, `${hand.lands} lands — healthy mana base`],
    [hand.hasPlentyOfInk, 'Strong inkable ratio for ink ramp'],
  ])
  // The order is also a priority, because lines beyond the fifth are cut. If the first five
  // conditions hold, a later one such as the missing Basic isn't shown.
  const weaknesses = applicableTexts([
    [hand.finishers >= 2, `${hand.finishers} finishers in opener`],
    [hand.high >= 3, 'Heavy curve — too many high-cost cards'],
    [hand.early === 0, 'No early play available'],
    [hand.consistencyCount === 0, 'No searcher or engine to dig for pieces'],
    [hand.bricks >= 2, `${hand.bricks} bricks reduce effective hand size`],
    [hand.defenseCount === 0 && hand.size >= 5, 'No counter or defensive option'],
    [hand.events >= 3, 'Event-heavy — too reactive to start'],
    [hand.hasNoBasic, 'No Basic Pokémon — mulligan required'],
    [hand.hasNoLand, 'Mana screw — no lands'],
    [hand.isManaFlooded, 'Mana flood — too many lands'],
    [hand.isInkStarved, 'Ink-starved — uninkable heavy'],
  ])
  // `slice(0, 1)` leaves an empty fallback empty, so a hand without warnings can end up with no
  // weaknesses. `finalize` passes at least one positive, so its strengths have at least one line.
  return {
    strengths: strengths.length > 0 ? strengths.slice(0, MOST_LINES) : positives.slice(0, 1),
    weaknesses: weaknesses.length > 0 ? weaknesses.slice(0, MOST_LINES) : warnings.slice(0, 1),
  }
}
