/*
 * Reports the chosen attacks that weren't executed and carry a rejection, as totals, grouped by
 * rejection code and as a list of the latest. The refused entries are turned into rows first, and
 * the count, the rate, the groups and the list all come from that one array, so they agree.
 */
import { countWhere } from '@/lib/base/count-where'
import { openLog, rankGroups, TABLE_ROWS } from './analysis'
import { type AttackDecisionEntry, pctOf } from './attack-decision-log'

export type AttackRejectionRow = ReturnType<typeof toRejectionRow>

function toRejectionRow(entry: AttackDecisionEntry) {
  const { ts, source, matchupLabel, turn, attacker, attackerPower, target, targetKind, targetPower } = entry
  // The fallbacks below use `||`, so an empty code or reason is replaced as well as a missing one.
  const rejection = entry.validatorRejection
  return {
    ts,
    source,
    matchup: matchupLabel,
    turn,
    attacker,
    attackerPower,
    target,
    targetKind,
    targetPower,
    code: rejection?.code || 'UNKNOWN',
    reason: rejection?.reason || '(no reason captured)',
    ...(rejection?.source ? { source_file: rejection.source } : {}),
  }
}

export type AttackValidationReport = ReturnType<typeof analyzeAttackValidation>

/** Reports the attacks that the opponent chose but the rules refused. */
export function analyzeAttackValidation(stored: readonly AttackDecisionEntry[]) {
  const { decisions, stamp } = openLog(stored)
  // Both tests are needed. An unexecuted decision without a rejection still counts in `decisions`,
  // so `executed` and `rejected` needn't add up to it.
  const rows = decisions.filter((entry) => !entry.executed && entry.validatorRejection).map(toRejectionRow)
  // In `byCode`, the reason and source of a group's first row stand for the whole group.
  const findings = {
    totals: {
      decisions: decisions.length,
      executed: countWhere(decisions, (entry) => entry.executed),
      rejected: rows.length,
      rejectionRate: pctOf(rows.length, decisions.length),
    },
    byCode: rankGroups(rows, (row) => row.code).map(([code, group]) => ({
      code,
      count: group.length,
      reason: group[0]!.reason,
      source: group[0]!.source_file,
      examples: group.slice(0, 8),
    })),
    rejections: rows.slice(-TABLE_ROWS),
  }
  return { ...stamp(), ...findings }
}
