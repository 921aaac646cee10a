// Rates how reliable a run's figures are: how much of the decks was understood, and how well the games ran.
import { sumOf } from '@/lib/base/sum-of'
import type { CoverageReport, UnknownFamily } from '@/lib/simulator/effect-text/coverage'
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'
import { plural, ratio } from './figures'

export type EffectImpact = 'high' | 'medium' | 'low'

/** How many points an unsupported effect costs. Effects are also sorted by this. */
const IMPACT_WEIGHT: Record<EffectImpact, number> = { high: 4, medium: 2, low: 1 }

export const TIER_LABELS = {
  very_high: 'Very High Confidence',
  high: 'High Confidence',
  moderate: 'Moderate Confidence',
  low: 'Low Confidence',
  experimental: 'Experimental',
}

export type ConfidenceTier = keyof typeof TIER_LABELS

/**
 * Each limit belongs to the higher tier: 85 is high and 84 is moderate.
 */
export function tierFromScore(score: number): ConfidenceTier {
  if (score >= 95) return 'very_high'
  if (score >= 85) return 'high'
  if (score >= 70) return 'moderate'
  return score >= 50 ? 'low' : 'experimental'
}

/**
 * Timings not named here count as low, including ones added later, so a new important timing must
 * be entered by hand.
 */
export function classifyImpact(timing: EffectTiming): EffectImpact {
  if (timing === 'OnPlay' || timing === 'ActivateMain') return 'high'
  return timing === 'WhenAttacking' || timing === 'OnKO' || timing === 'Trigger' ? 'medium' : 'low'
}

function unknownToRow({ card, cardCode, timing, effectText }: UnknownFamily) {
  return { card, cardCode, timing, effectText, impact: classifyImpact(timing) }
}

/**
 * The optional fields default to a complete run: as many games requested as played, none illegal
 * and no early stop.
 */
export type DeckConfidenceInput = {
  coverage: Pick<CoverageReport, 'coveragePct' | 'unknownFamilies' | 'cardsRequiringManualReview'>
  totalGames: number
  requestedGames?: number
  illegalStateGames?: number
  stoppedEarly?: boolean
}

export type DeckConfidence = ReturnType<typeof computeDeckConfidence>

type ScoreBreakdownRow = { label: string; value: number; kind: 'contribution' | 'penalty' }

/**
 * The breakdown starts these at 50, 25 and 25 points. A loss may exceed its share, as a stability
 * loss of 30 does, and the row then shows 0 instead of -5.
 */
const contribution = (label: string, points: number): ScoreBreakdownRow => ({
  label,
  value: Math.max(0, Math.round(points)),
  kind: 'contribution',
})

/**
 * Returns a list so that the caller can spread it, and a penalty of 0 leaves no row.
 */
const penalty = (label: string, value: number): ScoreBreakdownRow[] =>
  value > 0 ? [{ label, value, kind: 'penalty' }] : []

/**
 * Starts at 100 and subtracts a loss for each weak point of the run. The warnings are decided
 * separately, with their own limits, so a small loss may go without one.
 */
export function computeDeckConfidence(input: DeckConfidenceInput) {
  const { coverage, totalGames, requestedGames = totalGames, illegalStateGames = 0, stoppedEarly } = input
  const { coveragePct } = coverage
  // Puts the heaviest impact first and sorts equal ones by card name. `map` has already made a new
  // array, so the sort leaves the coverage report as it was.
  const unsupportedEffects = coverage.unknownFamilies
    .map(unknownToRow)
    .sort((a, b) => IMPACT_WEIGHT[b.impact] - IMPACT_WEIGHT[a.impact] || a.card.localeCompare(b.card))
  const unsupportedCount = unsupportedEffects.length
  // Relies on the sort above, which puts the worst effect first.
  const worstImpact: EffectImpact | 'none' = unsupportedEffects[0]?.impact ?? 'none'
  const fallbackCount = coverage.cardsRequiringManualReview.length
  const illegalRatio = ratio(illegalStateGames, totalGames)
  // Extra games don't raise the rate above 1. When none were requested, it is 1 if any were played
  // and otherwise 0.
  const completionRate = requestedGames > 0 ? Math.min(1, totalGames / requestedGames) : Math.sign(totalGames)

  const weight = sumOf(unsupportedEffects, ({ impact }) => IMPACT_WEIGHT[impact])
  // The caps keep one problem from using up the whole score. Illegal games cost half a point per
  // percent, so 3 of 100 cost 1.5, and from 40% on they cost 20. An early stop comes on top of
  // that cap, and half the games missing costs 15.
  const lost = {
    coverage: (100 - coveragePct) * 0.5,
    unsupported: Math.min(25, weight),
    fallback: Math.min(15, fallbackCount),
    stability: Math.min(20, illegalRatio * 100 * 0.5) + (stoppedEarly ? 10 : 0),
    completion: Math.round((1 - completionRate) * 30),
  }
  const rawScore = 100 - lost.coverage - lost.unsupported - lost.fallback - lost.stability - lost.completion
  // Rounds once, after all the deductions, and never goes below 0. The tier is taken from the
  // rounded score, so 94.5 reaches the top tier.
  const score = Math.max(0, Math.round(rawScore))
  const tier = tierFromScore(score)

  const effects = `${unsupportedCount} unsupported effect${plural(unsupportedCount)}`
  // Each entry is either its text or a value that isn't a string, which the filter removes.
  // Effects of low impact give no warning.
  const warnings = [
    coveragePct < 90 &&
      `Effect coverage is ${coveragePct.toFixed(1)}% — some printed effects may not execute as written.`,
    worstImpact === 'high' && `${effects} include a HIGH-impact timing (On Play / Activate: Main).`,
    worstImpact === 'medium' && `${effects} affect combat-time timings.`,
    illegalRatio > 0.02 &&
      `Simulation stability reduced — ${illegalStateGames} of ${totalGames} games hit an illegal state.`,
    stoppedEarly && 'Batch stopped early — results are based on a partial sample.',
    completionRate < 1 && `Only ${totalGames} of ${requestedGames} requested games completed.`,
  ].filter((warning) => typeof warning === 'string')
  // The count needs its own check, because a single low-impact effect gives no warning and still
  // scores 99, yet the message claims that every effect is understood.
  if (warnings.length === 0 && tier === 'very_high' && unsupportedCount === 0) {
    warnings.push('Simulator fully understands every effect in these decks. Results are highly reliable.')
  }

  // `simulationStability` is a figure of its own, not the stability loss turned round: an early
  // stop takes 15 from it but 10 from the score, and illegal games count in full.
  return {
    score,
    tier,
    tierLabel: TIER_LABELS[tier],
    coveragePct,
    unsupportedCount,
    fallbackCount,
    worstImpact,
    simulationStability: Math.round(Math.max(0, 100 - illegalRatio * 100 - (stoppedEarly ? 15 : 0))),
    completionRate,
    warnings,
    unsupportedEffects,
    /** Explains the score, but doesn't always add up to it. */
    breakdown: [
      contribution('Coverage Contribution', 50 - lost.coverage),
      contribution('Stability Contribution', 25 - lost.stability),
      contribution('Completion Contribution', 25 - lost.completion),
      ...penalty('Unsupported Effect Penalty', lost.unsupported),
      ...penalty('Fallback Penalty', lost.fallback),
    ],
  }
}
