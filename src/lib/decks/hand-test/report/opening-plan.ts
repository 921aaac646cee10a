/*
 * Picks at most one line for each of three turns from the hand's counts.
 */
import { applicableTexts, type HandFacts } from './hand-facts'

/** Returns the best play for each of the first three turns, if the hand has one. */
export function buildOpeningPlan(hand: HandFacts): string[] {
  // Within a turn, the lines stand in order of preference: a hand with both a searcher and a
  // starter is told to play the searcher.
  const turns = [
    applicableTexts([
      [hand.searchers >= 1, 'Turn 1: play searcher to dig for missing pieces'],
      [hand.starters >= 1, 'Turn 1: deploy starter to set the board'],
      [hand.early >= 1, 'Turn 1: play your cheapest body for tempo'],
      [hand.tcg === 'mtg' && hand.lands >= 1, 'Turn 1: drop a land, pass with mana up'],
    ]),
    applicableTexts([
      [hand.early >= 2 || hand.engines >= 1, 'Turn 2: develop board with a second early play'],
      [hand.counterOptions >= 1, "Turn 2: hold counters, react to opponent's biggest threat"],
      [hand.high >= 2, 'Turn 2: build toward your high-cost payoff'],
    ]),
    applicableTexts([
      [hand.high >= 1 || hand.finishers >= 1, 'Turn 3: pivot to your higher-cost payoff or finisher'],
      [hand.removal >= 1, 'Turn 3: trade with removal to break tempo'],
      [hand.early >= 1, 'Turn 3: maintain curve and apply pressure'],
    ]),
  ]
  // Slicing instead of indexing leaves out a turn without a match. A hand whose only asset is one
  // early play gets lines for turns 1 and 3, but none for turn 2.
  return turns.flatMap((lines) => lines.slice(0, 1))
}
