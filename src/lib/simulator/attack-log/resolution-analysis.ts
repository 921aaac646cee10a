/*
 * Turns each decision into a row that holds the expected and the actual result, then splits the
 * rows into matching and diverging ones. The rows in which a K.O. was expected are examined
 * further: the failed ones are grouped by attacker and by target, and all of them give the fail
 * rate per attacker. Missed opportunities are left out.
 */
import { countWhere } from '@/lib/base/count-where'
import { groupBy } from '@/lib/base/group-by'
import { describePairing, openLog, RANKING_ROWS, rankGroups, SAMPLE_ROWS, TABLE_ROWS } from './analysis'
import { type AttackDecisionEntry, pctOf } from './attack-decision-log'
import { type CombatResolutionRow, rowOf } from './divergence'

export type CombatResolutionReport = ReturnType<typeof analyzeCombatResolution>

const isKo = (row: CombatResolutionRow) => row.actual === 'Character KO'

/** Reports how often attacks end as the cards' powers suggest, and at which stage the others deviate. */
export function analyzeCombatResolution(stored: readonly AttackDecisionEntry[]) {
  const { entries, decisions, bySource, stamp } = openLog(stored)
  // Refused attacks stay in, as "Attack declaration" is one of the stages to report. A refused
  // attack with enough power against a character thus counts as a failed K.O.
  const rows = decisions.map(rowOf)
  const diverged = rows.filter((row) => row.diverged)
  const matching = rows.filter((row) => !row.diverged)
  // Chosen by power alone: 6000 against a character of 5000 is an attempt, whatever happened next.
  const koAttempts = rows.filter((row) => row.expected === 'KO')
  const koFailures = koAttempts.filter((row) => !isKo(row))
  const koActual = countWhere(rows, isKo)
  const leaderHitExpected = countWhere(rows, (row) => row.expected === 'Leader damage')
  const leaderHitActual = countWhere(rows, (row) => row.actual === 'Leader damage')
  // Stage percentages relate to all rows, so together they give about the share of diverging rows,
  // not 100. With 10 rows of which 2 diverge at one stage, that stage has 20.
  const findings = {
    totalsWithOutcome: countWhere(decisions, ({ outcome }) => outcome?.resolved),
    bySource,
    totals: {
      analyzed: rows.length,
      matching: matching.length,
      diverging: diverged.length,
      matchPct: pctOf(matching.length, rows.length),
      koExpected: koAttempts.length,
      koActual,
      koSuccessPct: pctOf(koActual, koAttempts.length),
      leaderHitExpected,
      leaderHitActual,
      leaderHitSuccessPct: pctOf(leaderHitActual, leaderHitExpected),
    },
    stages: rankGroups(diverged, (row) => row.divergenceStage).map(([stage, { length }]) => ({
      stage,
      count: length,
      pct: pctOf(length, rows.length),
    })),
    topKoFailures: rankKoFailures(koFailures),
    topSurvivors: rankSurvivors(koFailures),
    topAttackersFailing: rankFailRates(koAttempts),
    diverged: diverged.slice(-TABLE_ROWS),
    matching: matching.slice(-SAMPLE_ROWS),
  }
  return { ...stamp(), totalEntries: entries.length, ...findings }
}

/**
 * Counts legal failures such as blocks and counters too. The examples show the actual result so
 * that they can be told apart.
 */
function rankKoFailures(koFailures: CombatResolutionRow[]) {
  return rankGroups(koFailures, (row) => row.attacker)
    .slice(0, RANKING_ROWS)
    .map(([attacker, rows]) => ({
      attacker,
      failures: rows.length,
      examples: rows.slice(0, 3).map((row) => `${describePairing(row)} actual=${row.actual}`),
    }))
}

/** Ranks the targets that survived although nothing defended them. */
function rankSurvivors(koFailures: CombatResolutionRow[]) {
  const undefended = koFailures.filter((row) => !row.blockerUsed && row.counterSpent === 0)
  // The key includes the power, so a card that was attacked at 5000 and at 7000 gets two rows.
  return rankGroups(undefended, (row) => `${row.target}(${row.targetPower})`)
    .slice(0, RANKING_ROWS)
    .map(([target, rows]) => ({
      target,
      survived: rows.length,
      examples: rows
        .slice(0, 3)
        .map((row) => `${row.attacker}(${row.attackerPower}) attacked, actual=${row.actual}`),
    }))
}

/**
 * Sorts by rate instead of group size, so it groups the rows itself. A single failed attempt would
 * give 100 % and crowd the top, hence the minimum of two attempts. Among equal rates more attempts
 * win: 3 failures of 3 rank above 2 of 2.
 */
function rankFailRates(koAttempts: CombatResolutionRow[]) {
  return [...groupBy(koAttempts, (row) => row.attacker)]
    .map(([attacker, rows]) => {
      const successes = countWhere(rows, isKo)
      return {
        attacker,
        attempts: rows.length,
        successes,
        failRate: pctOf(rows.length - successes, rows.length),
      }
    })
    .filter(({ attempts, failRate }) => attempts >= 2 && failRate > 0)
    .sort((a, b) => b.failRate - a.failRate || b.attempts - a.attempts)
    .slice(0, RANKING_ROWS)
}
