/*
 * Grades an opening hand by counting its cards, by role tag and by words in their names, and
 * turning those counts into points, remarks and verdict hints. The findings and hints carry their
 * own conditions, so entries that don't apply are returned too.
 */
import { commonCounts, count, type HandCard, named, type ScoreSheet, tagged } from './score-sheet'

export function evalPokemon(hand: HandCard[]): ScoreSheet {
  const common = commonCounts(hand)
  const { bricks } = common
  // A card that has the tag and also the word counts once, because `count` needs only one of its
  // tests to pass.
  const basics = count(hand, tagged('Starter'), named('basic'))
  const searchers = count(hand, tagged('Searcher'))
  const energies = count(hand, named('energy'))
  const trainers = count(hand, named('trainer', 'supporter', 'item', 'stadium', 'ball', 'research', 'marnie'))
  // The words must be lower case, since `readHand` lower-cases the names.
  const evolutions = count(hand, named('stage 1', 'stage 2', 'evolves', 'evolution'))
  const helpers = trainers + searchers
  // Two tagged Starters, one Searcher and one Brick give 2 * 4 + 5 - 11 = 2 card points.
  return {
    stats: { ...common, early: basics, starters: basics, searchers, basics, trainers, energies },
    cardPoints: count(hand, tagged('Starter')) * 4 + searchers * 5 - bricks * 11,
    findings: [
      { when: basics === 0, points: -40, warning: 'No Basic Pokémon — mulligan required' },
      { when: basics === 1, points: 4, positive: 'One Basic Pokémon — workable but fragile' },
      { when: basics >= 2, points: 12, positive: `${basics} Basic Pokémon for setup` },
      { when: helpers >= 2, points: 8, positive: `${helpers} Trainer/searcher cards` },
      { when: helpers === 0, points: -6, warning: 'No Trainers or searchers in opener' },
      { when: energies === 1 || energies === 2, points: 6, positive: 'Reasonable energy ratio' },
      { when: energies >= 4, points: -14, warning: 'Energy-flooded — weak consistency' },
      { when: evolutions >= 3 && basics <= 1, points: -10, warning: 'Evolution-heavy with thin Basic line' },
      { when: bricks >= 2, points: -6, warning: `${bricks} brick cards` },
    ],
    hints: {
      great: basics >= 2 && helpers >= 2 && 'Strong Opener',
      defensive: basics >= 3 && 'Defensive Opener',
      bad: basics === 0 && 'Dead Opener',
    },
  }
}
