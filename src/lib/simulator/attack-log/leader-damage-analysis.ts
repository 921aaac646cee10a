/*
 * Sorts every executed attack on a leader into one class and counts the classes. The class "Lost
 * (bug)" is what remains when no damage, block, counter or lack of power accounts for the result,
 * and those rows also feed the stage table and the ranking of attackers. Totals cover all rows,
 * while the row lists are cut to the newest ones.
 */
import { countWhere } from '@/lib/base/count-where'
import { groupBy } from '@/lib/base/group-by'
import { openLog, RANKING_ROWS, rankGroups, SAMPLE_ROWS } from './analysis'
import { type AttackDecisionEntry, pctOf } from './attack-decision-log'

export type LeaderHitClass =
  'Unresolved' | 'Damage applied' | 'Blocked' | 'Countered' | 'Insufficient power' | 'Lost (bug)'

/**
 * The first check that fits decides. Damage is tested before blocks and counters, so a hit that
 * took life despite a counter is "Damage applied".
 */
function classify({
  outcome,
  attackerPower,
  targetPower,
}: AttackDecisionEntry): [LeaderHitClass, reason: string] {
  // Covers both a missing outcome and one that was never resolved.
  if (!outcome?.resolved) return ['Unresolved', 'no outcome recorded']
  if (outcome.damageDealt > 0) return ['Damage applied', `life lost = ${outcome.damageDealt}`]
  if (outcome.blocked) return ['Blocked', outcome.blockedReason ?? 'blocker intercepted the attack']
  if (outcome.counterPowerSpent > 0)
    return ['Countered', `defender spent +${outcome.counterPowerSpent} counter`]
  // Equal powers don't count as insufficient: 5000 against 5000 passes on to the last return, 4000
  // against 5000 stops here.
  if (attackerPower < targetPower) {
    return [
      'Insufficient power',
      `attacker ${attackerPower} < leader ${targetPower} — attack legally shrugged off (no counter required)`,
    ]
  }
  return [
    'Lost (bug)',
    `attacker ${attackerPower} ≥ leader ${targetPower}, no counter, no blocker — life damage never applied`,
  ]
}

export type LeaderDamageRow = ReturnType<typeof classifyLeaderRow>

/**
 * Adds `divergenceStage` to lost hits only. Code that reads it from other rows gets undefined, so
 * the stage table is built from the lost rows alone.
 */
export function classifyLeaderRow(entry: AttackDecisionEntry) {
  const { ts, source, matchupLabel, turn, attacker, attackerPower, targetPower, outcome } = entry
  const [classification, reason] = classify(entry)
  return {
    ts,
    source,
    matchup: matchupLabel,
    turn,
    attacker,
    attackerPower,
    targetPower,
    counterSpent: outcome?.counterPowerSpent ?? 0,
    blocked: Boolean(outcome?.blocked),
    damageDealt: outcome?.damageDealt ?? 0,
    classification,
    reason,
    ...(classification === 'Lost (bug)' && { divergenceStage: 'Trigger execution' }),
  }
}

const countClass = (rows: LeaderDamageRow[], wanted: LeaderHitClass) =>
  countWhere(rows, ({ classification }) => classification === wanted)

export type LeaderDamageReport = ReturnType<typeof analyzeLeaderDamage>

/** Checks all attacks on Leaders for hits that should have taken a Life card but didn't. */
export function analyzeLeaderDamage(stored: readonly AttackDecisionEntry[]) {
  const { decisions, stamp } = openLog(stored)
  // Attacks refused by the rules never reached the leader, so they must not lower the damage rate.
  const rows = decisions
    .filter((entry) => entry.executed && entry.targetKind === 'leader')
    .map(classifyLeaderRow)
  const lost = rows.filter(({ classification }) => classification === 'Lost (bug)')
  const damageApplied = countClass(rows, 'Damage applied')
  // The log is oldest first, so the negative slices keep the newest 200 rows. The stage
  // percentages relate to the lost hits, unlike `damageRate`, which relates to all attacks on
  // leaders.
  const findings = {
    totals: {
      leaderAttacks: rows.length,
      damageApplied,
      blocked: countClass(rows, 'Blocked'),
      countered: countClass(rows, 'Countered'),
      insufficientPower: countClass(rows, 'Insufficient power'),
      unresolved: countClass(rows, 'Unresolved'),
      lostDamageBugs: lost.length,
      damageRate: pctOf(damageApplied, rows.length),
    },
    lostDamage: lost.slice(-SAMPLE_ROWS),
    stages: rankGroups(lost, (row) => row.divergenceStage!).map(([stage, { length }]) => ({
      stage,
      count: length,
      pct: pctOf(length, lost.length),
    })),
    byAttacker: rankAttackers(rows),
    sample: rows.slice(-SAMPLE_ROWS),
  }
  // The findings are complete before `stamp` runs, so the duration includes the work on them.
  return { ...stamp(), ...findings }
}

/**
 * Puts attackers with the most lost hits first, and among equals those with more attempts. One
 * lost hit in 2 attempts therefore ranks above none in 30. The cut comes after sorting, or it
 * would keep the attackers that merely occur first.
 */
function rankAttackers(rows: LeaderDamageRow[]) {
  return [...groupBy(rows, (row) => row.attacker)]
    .map(([attacker, own]) => {
      // A group holds at least one row, so the rate below has a real denominator: 1 hit in 3
      // attempts gives 33.3.
      const hits = countClass(own, 'Damage applied')
      return {
        attacker,
        attempts: own.length,
        hits,
        bugs: countClass(own, 'Lost (bug)'),
        hitRate: pctOf(hits, own.length),
      }
    })
    .sort((a, b) => b.bugs - a.bugs || b.attempts - a.attempts)
    .slice(0, RANKING_ROWS)
}
