/*
 * Rates a card as a candidate to play, from its numbers and from patterns run over its effect
 * text. `scorePlay` looks at the current turn and `scoreFutureValue` at the next; both hand a
 * table of terms to `addTerms`, so the points stay traceable by label. `scorePlayedEffects` takes
 * another path: it parses the card into actions and weighs those, which gives a bare number
 * without labels.
 */
import { MAX_DON } from '@/data/starter-decks'
import type { CardMeta } from '@/lib/dozad-keywords'
import { effectsForEvent, type ParsedEffect, parseCardEffects } from '@/lib/simulator/engine/action-parser'
import type { ParsedAction } from '@/lib/simulator/engine/action-phrases'
import { addTerms, firstOf, type ScoreBreakdown, sum } from './score-sheet'
import type { SimCard, SimSide } from './sim-side'

const DRAWS = /\bdraw\b/i
/**
 * Word order matters: "Set up to 1 DON!! card as active" matches because "active" follows "DON!!".
 * When the verb comes first, only "add" counts.
 */
const GAINS_DON = /\bdon!!.*(?:add|set|active)|add.*don!!/i
/** Unlike `isRemovalEvent`, this misses the dotted "K.O.", and counts "trash" only if "Character" follows. */
const KNOCKS_OUT = /\bko\b|\btrash\b.*character/i

/** Scores what playing a card is worth this turn. */
export function scorePlay(card: SimCard, { op }: { op: SimSide }): ScoreBreakdown {
  const { effect } = card
  // A card with 5000 power and cost 4 gets 10 + 8 = 18.
  const presence = Math.round((2 * card.power) / 1000 + 2 * card.cost)
  // Rush is worth 8 against 3 or more Life, 16 against 1 and 20 against none. The last row has no
  // condition, so each point of cost adds 3 in all: 2 through the presence and 1 here.
  return addTerms([
    ['board presence', presence, presence !== 0],
    ['card advantage', 15, DRAWS.test(effect)],
    ['KO value', 18, KNOCKS_OUT.test(effect)],
    ['DON acceleration', 12, GAINS_DON.test(effect)],
    ['blocker', 12, card.hasBlocker],
    ['life manipulation', 10, /\blife\b/i.test(effect)],
    ['recursion', 10, /(?:play|add).*trash|return.*trash.*hand/i.test(effect)],
    ['rush tempo', 8 + 4 * Math.max(0, 3 - op.life.length), card.hasRush],
    ['cost tiebreak', card.cost],
  ])
}

/** Scores what a card played now is worth on the following turn. */
export function scoreFutureValue(
  card: SimCard,
  { me, remainingHand }: { me: SimSide; remainingHand: readonly SimCard[] },
): ScoreBreakdown {
  const { effect, power } = card
  const projectedDon = Math.min(MAX_DON, me.totalDon + 1)
  // Compares codes, so further copies of the same card don't count as follow-ups.
  const followUps = remainingHand.filter(
    (next) => next.code !== card.code && next.type === 'CHARACTER' && next.cost <= projectedDon,
  ).length
  // Takes one card of `remainingHand` to be the card being scored. With two cards in it, the hand
  // depth is recorded at 0 points; from nine cards on it stays at 4.
  const cardsLeft = remainingHand.length - 1
  // In each `firstOf`, the stricter row must come first: 5000 power also passes the 4000 test, and
  // would get 1 instead of 3. One follow-up gives 2 points, three or more give 6; the gap costs 3
  // only if there is none and at least 4 DON!! are projected.
  return addTerms([
    ['next-turn swing', Math.min(12, Math.round((2 * power) / 1000)), !card.hasRush && power > 0],
    ['survives (blocker)', 4, card.hasBlocker],
    firstOf(['survives (high power)', 3, power >= 5000], ['survives (mid power)', 1, power >= 4000]),
    ['combo search', 7, /\b(?:look at|reveal|search|top\s+\d+\s+cards?)\b/i.test(effect)],
    ['tutor to hand', 6, /\badd\b.*\bto\b.*\bhand\b/i.test(effect)],
    ['DON curve uplift', 8, GAINS_DON.test(effect)],
    ['next-turn draw', 4, DRAWS.test(effect)],
    firstOf(
      ['curve continuity', Math.min(6, 2 * followUps), followUps > 0],
      ['curve gap', -3, projectedDon >= 4],
    ),
    ['hand depth', Math.min(4, Math.floor(cardsLeft / 2)), cardsLeft > 0],
  ])
}

export type PlayedEffectsScore = { score: number; effects: readonly ParsedEffect[] }

/** Scores a card's [On Play] actions. The result's `effects` include those of all other timings. */
export function scorePlayedEffects(meta: CardMeta): PlayedEffectsScore {
  const effects = parseCardEffects(meta)
  const actions = effectsForEvent(effects, 'play').flatMap((effect) => effect.actions)
  return { score: sum(actions.map(scoreAction)), effects }
}

/**
 * The unit of `n` depends on the kind. For power it is points of power, hence the division: +2000
 * scores 2, while drawing 2 cards scores 16.
 */
function scoreAction(action: ParsedAction): number {
  switch (action.kind) {
    case 'drawCards':
      return 8 * action.n
    case 'addDonActive':
      return 6 * action.n
    case 'ko':
      return 12
    case 'addPowerThisTurn':
      return action.n / 1000
    case 'search':
      return 4 * action.n
    case 'rest':
      return 5
    case 'raw':
      return 1
    default:
      return 0
  }
}
