/*
 * Scores an opening hand and decides whether to redraw it. Effect texts are matched against
 * patterns to find each card's roles, costs give a curve, and surplus copies and expensive bricks
 * count as dead cards. The weighted parts add up to a total, which comes with a reason in words.
 * The mulligan decision then compares only that total with a threshold and quotes the reason.
 */
import { sum } from './score-sheet'
import type { SimCard } from './sim-side'

export type CardClassification = Record<
  'isSearcher' | 'isDraw' | 'isRamp' | 'isRemoval' | 'isBlocker',
  boolean
>

/**
 * The roles don't exclude each other: with the default weights, a card that draws and blocks earns
 * 12 + 9 points.
 */
export function classifyCard({ effect, hasBlocker }: SimCard): CardClassification {
  return {
    isSearcher: /\b(?:look at|reveal)\b.*\b(?:top|deck)\b|\bsearch\b/i.test(effect),
    isDraw: /\bdraw\s+(?:\d+|a)\s+card/i.test(effect),
    isRamp: /add.*don!!|don!!.*active/i.test(effect),
    // This pattern misses the dotted "K.O.", but another scorer's pattern would change which hands are kept
    isRemoval: /\bko\b|\btrash.*your opponent|opponent.*-\d{3,}.*power/i.test(effect),
    isBlocker: hasBlocker,
  }
}

type HandScores = {
  curveScore: number
  searchScore: number
  drawScore: number
  rampScore: number
  removalScore: number
  blockerScore: number
  deadCardPenalty: number
  synergyScore: number
}

export type OpeningHandScore = { totalScore: number } & HandScores & {
    keepReason: string
    costBuckets: { c0_2: number; c3_4: number; c5_6: number; c7p: number }
    deadCards: string[]
  }

/** Multipliers for the hand's scores, by matchup. A score that isn't listed has the multiplier 1. */
export const MATCHUP_WEIGHTS: Record<string, Partial<HandScores>> = { default: {} }

export const DEFAULT_MULLIGAN_THRESHOLD = 35

/** Below this score, `keepReason` names a hand's weakness, whatever the mulligan threshold. */
const LOW_SCORE = 20

export function evaluateOpeningHand(
  hand: readonly SimCard[],
  leader?: SimCard | null,
  { matchupProfile = 'default' }: { matchupProfile?: string } = {},
): OpeningHandScore {
  // An unknown profile or an unlisted score falls back to 1, while a listed 0 is kept and switches
  // that score off.
  const weighted = (field: keyof HandScores, raw: number) =>
    Math.round(raw * (MATCHUP_WEIGHTS[matchupProfile]?.[field] ?? 1))
  const countRole = (role: keyof CardClassification) => hand.filter((card) => classifyCard(card)[role]).length
  const countCosts = (min: number, max = Number.POSITIVE_INFINITY) =>
    hand.filter(({ cost }) => cost >= min && cost <= max).length

  const curve = readCurve(hand)
  const deadCards = findDeadCards(hand)
  const leaderColors = colorsOf(leader)
  const inColor = hand.filter((card) => colorsOf(card).some((color) => leaderColors.includes(color)))
  const scores: HandScores = {
    curveScore: weighted('curveScore', curve.score),
    searchScore: weighted('searchScore', 10 * countRole('isSearcher')),
    drawScore: weighted('drawScore', 12 * countRole('isDraw')),
    rampScore: weighted('rampScore', 14 * countRole('isRamp')),
    removalScore: weighted('removalScore', 8 * countRole('isRemoval')),
    blockerScore: weighted('blockerScore', 9 * countRole('isBlocker')),
    deadCardPenalty: weighted('deadCardPenalty', sum(deadCards.map(() => -8))),
    synergyScore: weighted('synergyScore', 4 * inColor.length),
  }
  // Adds up every field of `HandScores`, so a new field enters the total by itself. Dead cards
  // lower the total because their score is already negative.
  const totalScore = sum(Object.values(scores))
  const weakness = deadCards.length > 0 ? `${deadCards.length} dead card(s)` : 'no early play'
  return {
    totalScore,
    ...scores,
    keepReason:
      totalScore < LOW_SCORE ? `low score (${totalScore}) — ${weakness}` : describeStrengths(scores, curve),
    costBuckets: {
      c0_2: countCosts(0, 2),
      c3_4: countCosts(3, 4),
      c5_6: countCosts(5, 6),
      c7p: countCosts(7),
    },
    deadCards,
  }
}

type Curve = { score: number; isTopHeavy: boolean; summary: string }

/**
 * Rates a hand's cost curve. `t1` to `t3` count the Characters that cost at most 2, 4 and 6, roughly what the
 * first three turns can pay for.
 */
function readCurve(hand: readonly SimCard[]): Curve {
  const playableWith = (don: number) =>
    hand.filter((card) => card.type === 'CHARACTER' && card.cost <= don).length
  // The counts overlap, so a cheap Character scores in all three: cost 2 earns 6 + 4 + 2 = 12,
  // cost 4 earns 6 and cost 6 earns 2.
  const [t1, t2, t3] = [playableWith(2), playableWith(4), playableWith(6)]
  // Unlike the counts, this looks at cards of any type. If it holds, `t2` is 0 too, so both
  // deductions apply, 45 in all. An empty hand also counts as top-heavy.
  const isTopHeavy = hand.every((card) => card.cost >= 5)
  return {
    score: 6 * t1 + 4 * t2 + 2 * t3 - (t2 === 0 ? 20 : 0) - (isTopHeavy ? 25 : 0),
    isTopHeavy,
    summary: `T1=${t1}, T2=${t2}, T3=${t3}`,
  }
}

function findDeadCards(hand: readonly SimCard[]): string[] {
  return hand.flatMap((card, index) => {
    // Numbers this copy among the cards up to here, so the first two copies pass and each further
    // one is dead: four copies give two entries, or -16.
    const copy = hand.slice(0, index + 1).filter(({ code }) => code === card.code).length
    const { isDraw, isRamp, isSearcher, isBlocker } = classifyCard(card)
    // Removal doesn't save an expensive card from being a brick. A brick that is also a third copy
    // gets two entries and is penalized twice.
    const isBrick = card.cost >= 7 && !(card.hasRush || isBlocker || isDraw || isRamp || isSearcher)
    return [
      ...(copy >= 3 ? [`${card.name} ×${copy} (duplicate)`] : []),
      ...(isBrick ? [`${card.name} (cost ${card.cost} brick)`] : []),
    ]
  })
}

/**
 * Splits "Red/Green" into red and green, in lower case so that spelling doesn't prevent a match. A
 * missing card or color gives an empty list, so a hand without a leader earns no synergy points.
 */
function colorsOf(card: SimCard | null | undefined): string[] {
  return (card?.color ?? '')
    .split(/[/,]/)
    .map((color) => color.trim().toLowerCase())
    .filter(Boolean)
}

const STRENGTHS = ['curve', 'search', 'draw', 'ramp', 'removal', 'blocker', 'synergy'] as const

/**
 * The names in `STRENGTHS` must match the score fields without their ending. The sort is stable,
 * so ties keep the order of that list: draw 24, curve 20 and synergy 20 give "strong draw+curve".
 */
function describeStrengths(scores: HandScores, curve: Curve): string {
  if (curve.isTopHeavy) return 'borderline — all 5+ cost'
  const best = STRENGTHS.filter((name) => scores[`${name}Score`] > 0)
    .sort((a, b) => scores[`${b}Score`] - scores[`${a}Score`])
    .slice(0, 2)
  return `${best.length > 0 ? `strong ${best.join('+')}` : 'playable curve'} (${curve.summary})`
}

export type MulliganDecision = { mulligan: boolean; reason: string }

export function decideMulligan(
  { totalScore, keepReason }: OpeningHandScore,
  threshold = DEFAULT_MULLIGAN_THRESHOLD,
): MulliganDecision {
  // A score equal to the threshold is kept: with the default, 35 stays and 34 is a mulligan.
  return totalScore < threshold
    ? { mulligan: true, reason: `score ${totalScore} < threshold ${threshold} (${keepReason})` }
    : { mulligan: false, reason: `keep: ${keepReason} (score ${totalScore} ≥ ${threshold})` }
}
