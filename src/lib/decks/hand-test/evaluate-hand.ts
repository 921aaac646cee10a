/*
 * Grades a hand of card names and assembles the whole report. One game's scorer turns the hand
 * into counts, points, findings and verdict hints; the points are added to a starting score, which
 * together with the hints decides verdict and tone. The counts are then widened into facts that
 * feed the metrics, insights, strengths, opening plan and mulligan advice. An empty hand skips all
 * of this and gets a fixed result.
 */
import { ownValue } from '@/lib/base/own-keys'
import type { CardTagMap } from './card-tags'
import { type HandEvaluation, type HandTone, NO_COUNTS, type TcgId, toScore } from './hand-evaluation'
import { computeBreakdownMetrics } from './report/breakdown-metrics'
import { toHandFacts } from './report/hand-facts'
import { buildInsights, hashStrings } from './report/insights'
import { recommendMulligan } from './report/mulligan'
import { buildOpeningPlan } from './report/opening-plan'
import { buildStrengthsWeaknesses } from './report/strengths'
import { evalGeneric } from './scorers/generic'
import { evalLorcana } from './scorers/lorcana'
import { evalMtg } from './scorers/mtg'
import { evalOnePiece } from './scorers/one-piece'
import { evalPokemon } from './scorers/pokemon'
import { type HandCard, readHand, type ScoreSheet, type VerdictHints } from './scorers/score-sheet'

const SCORERS: Record<TcgId, (hand: HandCard[]) => ScoreSheet> = {
  onepiece: evalOnePiece,
  pokemon: evalPokemon,
  mtg: evalMtg,
  lorcana: evalLorcana,
  generic: evalGeneric,
}

/**
 * A hand whose points add up to 0 stays at 50, which reads as 'Risky Keep' unless a finding or
 * card moves it.
 */
const STARTING_SCORE = 50

/** Grades a hand, given as names from the deck list. The same arguments always give the same wording. */
export function evaluateHand(tcg: string, hand: readonly string[], tags: CardTagMap = {}): HandEvaluation {
  if (hand.length === 0) return evaluateEmptyHand(tcg)
  // An unknown game falls back to the generic scorer, and the result's `tcg` then says 'generic'
  // instead of the requested name.
  const game = ownValue(SCORERS, tcg) ? (tcg as TcgId) : 'generic'
  return finalize(SCORERS[game](readHand(hand, tags)), game, hand.join('|'))
}

function finalize(
  { cardPoints, findings, hints, stats }: ScoreSheet,
  tcg: TcgId,
  handKey: string,
): HandEvaluation {
  const found = findings.filter(({ when }) => when)
  // Rounding and clamping wait until the full sum is known: card points of 70 with a finding of
  // -30 give 90, not the 70 that clamping at 100 first would leave.
  const score = toScore(found.reduce((sum, { points = 0 }) => sum + points, STARTING_SCORE + cardPoints))
  const { verdict, tone } = chooseVerdict(score, hints)
  const warnings = found.flatMap(({ warning }) => warning ?? [])
  const positives = found.flatMap(({ positive }) => positive ?? [])
  // This must come before the strengths are built, because they fall back to the first positive.
  if (positives.length === 0) positives.push('Workable cards present')

  const facts = toHandFacts(tcg, stats)
  const metrics = computeBreakdownMetrics(facts)
  return {
    verdict,
    tone,
    score,
    positives,
    warnings,
    insights: buildInsights(facts, tone, hashStrings([handKey, String(score), verdict])),
    ...buildStrengthsWeaknesses(facts, positives, warnings),
    openingPlan: buildOpeningPlan(facts),
    mulligan: recommendMulligan(score, facts, metrics),
    metrics,
    stats,
    tcg,
    schemaVersion: 2,
  }
}

function chooseVerdict(score: number, hints: VerdictHints): { verdict: string; tone: HandTone } {
  // The bad hint is tested first but counts only below 45. At 40 it gives its own verdict with
  // tone 'bad'; without it, 40 is a 'Slow Setup' with tone 'warn'.
  if (hints.bad && score < 45) return { verdict: hints.bad, tone: 'bad' }
  if (score >= 78) return { verdict: hints.great || 'Strong Opener', tone: 'great' }
  if (score >= 62) return { verdict: hints.aggressive || hints.defensive || 'Playable Hand', tone: 'good' }
  if (score >= 45) return { verdict: 'Risky Keep', tone: 'warn' }
  if (score >= 28) return { verdict: 'Slow Setup', tone: 'warn' }
  return { verdict: 'Brick Risk', tone: 'bad' }
}

function evaluateEmptyHand(tcg: string): HandEvaluation {
  return {
    verdict: 'Brick Risk',
    tone: 'bad',
    score: 0,
    positives: [],
    warnings: ['No cards drawn'],
    insights: ['Empty hand — nothing to evaluate'],
    strengths: [],
    weaknesses: ['No cards drawn'],
    openingPlan: [],
    mulligan: { action: 'MULLIGAN', confidence: 100, reasons: ['Empty hand'] },
    metrics: { curveQuality: 0, consistency: 0, defense: 0, lateGameWeight: 0 },
    stats: { ...NO_COUNTS },
    tcg,
    schemaVersion: 2,
  }
}
