/*
 * Turns the stored attack log into one report: totals, a table of the latest attacks, a sample of
 * executed attacks with a negative score and a sample of missed ones. The log is opened once, and
 * the figures are derived from the lists that this returns. The row builders further down each
 * shape a single entry and share no state. Score counts and averages cover decisions with or
 * without an outcome, while the result percentages cover known outcomes.
 */
import { countWhere } from '@/lib/base/count-where'
import { sum } from '@/lib/dozad-ai/score-sheet'
import { openLog, SAMPLE_ROWS, TABLE_ROWS } from './analysis'
import { type AttackDecisionEntry, type AttackOutcome, pctOf } from './attack-decision-log'

export type AttackScoreReport = ReturnType<typeof analyzeAttackDecisions>

/** Reports how the opponent scores its attacks, and what they achieve. */
export function analyzeAttackDecisions(stored: readonly AttackDecisionEntry[]) {
  // `entries` feeds the entry count and the missed opportunities, while the scores, shares and
  // tables come from `decisions`.
  const { entries, decisions, bySource, stamp } = openLog(stored)
  const executed = decisions.filter((decision) => decision.executed)
  // A missing outcome becomes an empty array, which `flatMap` drops. With 10 decisions, 4 known
  // outcomes and 1 of them lethal, `lethalPct` is therefore 25, not 10.
  const outcomes = decisions.flatMap(({ outcome }) => outcome || [])
  const share = (fits: (outcome: AttackOutcome) => boolean) =>
    pctOf(countWhere(outcomes, fits), outcomes.length)
  const positive = countWhere(decisions, ({ score }) => score > 0)
  const zero = countWhere(decisions, ({ score }) => score === 0)
  const findings = {
    totals: {
      totalAttacks: decisions.length,
      positive,
      zero,
      negative: decisions.length - positive - zero,
      avgScore: averageScore(decisions),
      avgScoreExecuted: averageScore(executed),
      damageDealtPct: share((outcome) => outcome.damageDealt > 0),
      counterForcedPct: share((outcome) => outcome.counterForced),
      blockedPct: share((outcome) => outcome.blocked),
      lethalPct: share((outcome) => outcome.lethal),
      failedPct: share((outcome) => outcome.damageDealt === 0 && !outcome.counterForced && !outcome.lethal),
    },
    table: decisions.slice(-TABLE_ROWS).map(toDecisionRow),
    questionable: executed
      .filter(({ score }) => score < 0)
      .slice(-SAMPLE_ROWS)
      .map(toQuestionableRow),
    missedOpportunities: entries.flatMap(toMissedRows).slice(-SAMPLE_ROWS),
  }
  return { ...stamp(), totalEntries: entries.length, bySource, ...findings }
}

function averageScore(decisions: AttackDecisionEntry[]): number {
  // Without this, an empty list would give 0 / 0, which is `NaN`.
  if (decisions.length === 0) return 0
  // Multiplying by 10 before rounding keeps one decimal: scores 1, 2 and 2 give 50 / 3, rounded to
  // 17, so 1.7.
  return Math.round((10 * sum(decisions.map(({ score }) => score))) / decisions.length) / 10
}

function describeAttack({
  ts,
  source,
  attacker,
  attackerPower,
  target,
  targetPower,
  score,
}: AttackDecisionEntry) {
  return {
    ts,
    source,
    attacker: `${attacker} (${attackerPower})`,
    target: `${target} (${targetPower})`,
    score,
  }
}

function toDecisionRow(entry: AttackDecisionEntry) {
  return {
    ...describeAttack(entry),
    result: describeResult(entry),
    counterForced: entry.outcome?.counterForced ?? false,
    damageDealt: entry.outcome?.damageDealt ?? 0,
    blocked: entry.outcome?.blocked ?? false,
    reasonChosen: entry.reasonChosen || '—',
  }
}

/**
 * The order of the checks sets which fact wins when several hold: a lethal attack that also dealt
 * damage reads "LETHAL", and a blocked one reads "blocked" even if a counter was forced.
 */
function describeResult({ outcome, executed }: AttackDecisionEntry): string {
  if (!outcome) return executed ? 'executed (no outcome)' : 'skipped'
  if (outcome.lethal) return 'LETHAL'
  if (outcome.blocked) return 'blocked'
  if (outcome.damageDealt > 0) return `damage +${outcome.damageDealt}`
  if (outcome.counterForced) return `counter ${outcome.counterPowerSpent}`
  return outcome.resolved ? 'no effect' : 'unresolved'
}

function toQuestionableRow(entry: AttackDecisionEntry) {
  const { breakdown, reasonChosen, reasons } = entry
  return { ...describeAttack(entry), breakdown, reasonChosen: reasonChosen || '—', reasons }
}

/**
 * Returns an array of no or one row, so that `flatMap` filters and maps in one pass. Attacker and
 * target come from the missed attack, not from the entry's own fields.
 */
function toMissedRows({ ts, source, matchupLabel, turn, missedOpportunity }: AttackDecisionEntry) {
  if (!missedOpportunity) return []
  const { attacker, target, expectedScore } = missedOpportunity
  return [{ ts, source, matchupLabel, turn, attacker, target, expectedScore }]
}
