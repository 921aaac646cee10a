/*
 * Puts every executed attack into exactly one bucket and reports the share of each. Attacks in the
 * bucket "No effect" are turned into rows with a signature, and counting equal signatures shows
 * which kinds of attack tend to achieve nothing. Shares relate to the executed attacks, whereas
 * `bySource` and `totalEntries` count the whole log, including refused and missed attacks.
 */
import { countWhere } from '@/lib/base/count-where'
import { describePairing, openLog, RANKING_ROWS, rankGroups, TABLE_ROWS } from './analysis'
import { type AttackDecisionEntry, type AttackOutcome, pctOf } from './attack-decision-log'

export type OutcomeBucket =
  | 'Unknown'
  | 'Character KO'
  | 'Blocked'
  | 'Leader damage'
  | 'Damage dealt'
  | 'Counter drain only'
  | 'Counter forced'
  | 'Life pressure only'
  | 'No effect'

/**
 * Works as a table of conditions, of which the first that fits wins. The order is therefore part
 * of the rules.
 */
export function classifyOutcome({ outcome, targetKind }: AttackDecisionEntry): {
  bucket: OutcomeBucket
  reason: string
} {
  if (!outcome) return { bucket: 'Unknown', reason: 'no outcome recorded' }
  const { damageDealt: damage, counterForced, counterPowerSpent: counter } = outcome
  const isOnLeader = targetKind === 'leader'
  // Later rows rely on earlier ones having failed. "Damage dealt" is left for targets other than
  // leaders, and "Counter forced" for forced counters that cost no power or didn't prevent a
  // recorded result of 0 damage from being ruled out. A leader attack with 0 damage and 0 counter
  // stops at "Life pressure only", so it isn't listed as without effect.
  const rows: [fits: boolean, OutcomeBucket, reason: string][] = [
    [!outcome.resolved, 'Unknown', 'attack not resolved'],
    [outcome.lethal && targetKind === 'character', 'Character KO', "character KO'd"],
    [outcome.blocked, 'Blocked', outcome.blockedReason || 'blocker prevented damage'],
    [damage > 0 && isOnLeader, 'Leader damage', `life lost +${damage}`],
    [damage > 0, 'Damage dealt', `damage +${damage}`],
    [
      counterForced && counter > 0 && damage === 0,
      'Counter drain only',
      `counter spent ${counter}, no damage`,
    ],
    [counterForced, 'Counter forced', 'opponent forced to counter'],
    [
      isOnLeader && damage === 0 && counter === 0,
      'Life pressure only',
      'attack resolved on leader, no counter, no damage (life shield held)',
    ],
    [true, 'No effect', 'resolved with no damage, no counter, no block'],
  ]
  // The last row always fits, so `find` can't come back empty.
  const [, bucket, reason] = rows.find(([fits]) => fits)!
  return { bucket, reason }
}

/**
 * Must stay in descending order, since the first bound that is reached gives the label. Bounds are
 * inclusive: a gap of exactly -5000 is still "Δ≥−5k".
 */
const GAP_CLASSES: [atLeast: number, label: string][] = [
  [5000, 'Δ≥+5k'],
  [0, 'Δ≥0'],
  [-5000, 'Δ≥−5k'],
]

/** Returns a key that groups similar attacks, such as "character Δ≥−5k ctr0 noblk". */
export function signatureOfNoEffect(entry: AttackDecisionEntry, outcome: AttackOutcome): string {
  // Uses the powers before any counter. 6000 against 5000 gives 1000 and the label "Δ≥0", while
  // 4000 against 5000 gives -1000 and "Δ≥−5k".
  const gap = entry.attackerPower - entry.targetPower
  return [
    entry.targetKind,
    GAP_CLASSES.find(([atLeast]) => gap >= atLeast)?.[1] ?? 'Δ<−5k',
    outcome.counterPowerSpent > 0 ? `ctr+${outcome.counterPowerSpent}` : 'ctr0',
    outcome.blocked ? 'blk' : 'noblk',
  ].join(' ')
}

export type AttackOutcomeReport = ReturnType<typeof analyzeAttackOutcomes>

/** Groups the executed attacks by outcome, and lists those without effect in detail. */
export function analyzeAttackOutcomes(stored: readonly AttackDecisionEntry[]) {
  const { entries, decisions, bySource, stamp } = openLog(stored)
  const attacks = decisions
    .filter(({ executed }) => executed)
    .map((entry) => ({ entry, ...classifyOutcome(entry) }))
  // Adds up the attacks in the given buckets and returns their percentage, or 0 if there are no
  // attacks.
  const share = (...buckets: OutcomeBucket[]) =>
    pctOf(
      countWhere(attacks, ({ bucket }) => buckets.includes(bucket)),
      attacks.length,
    )
  const noEffect = attacks.filter(({ bucket }) => bucket === 'No effect').map(toNoEffectRow)
  // The totals overlap: a character K.O. counts in both `characterKoPct` and `damageDealtPct`, so
  // they don't add up to 100. The shares in `buckets` don't overlap. Examples come from the start
  // of a group and are its oldest attacks, while the `noEffect` table keeps the newest rows.
  const findings = {
    totalsWithOutcome: countWhere(attacks, ({ entry }) => entry.outcome?.resolved),
    bySource,
    totals: {
      totalAttacks: attacks.length,
      damageDealtPct: share('Damage dealt', 'Leader damage', 'Character KO'),
      counterForcedPct: share('Counter forced', 'Counter drain only'),
      blockedPct: share('Blocked'),
      noEffectPct: share('No effect'),
      leaderDamagePct: share('Leader damage'),
      characterKoPct: share('Character KO'),
      unknownPct: share('Unknown'),
    },
    buckets: rankGroups(attacks, ({ bucket }) => bucket).map(([bucket, group]) => ({
      bucket,
      count: group.length,
      pct: share(bucket),
      examples: group.slice(0, 5).map(({ entry }) => `${entry.attacker} → ${entry.target}`),
    })),
    noEffect: noEffect.slice(-TABLE_ROWS),
    noEffectPatterns: rankGroups(noEffect, ({ signature }) => signature)
      .slice(0, RANKING_ROWS)
      .map(([signature, rows]) => ({
        signature,
        count: rows.length,
        examples: rows.slice(0, 3).map(describePairing),
      })),
  }
  return { ...stamp(), totalEntries: entries.length, ...findings }
}

function toNoEffectRow({ entry, reason }: { entry: AttackDecisionEntry; reason: string }) {
  const { ts, source, attacker, attackerPower, target, targetKind, targetPower, score } = entry
  // `classifyOutcome` puts entries without an outcome in "Unknown", so a "No effect" entry has
  // one.
  const outcome = entry.outcome!
  return {
    ts,
    source,
    attacker,
    attackerPower,
    target,
    targetKind,
    targetPower,
    score,
    counterSpent: outcome.counterPowerSpent,
    blockerUsed: outcome.blocked,
    damageDealt: outcome.damageDealt,
    reason,
    signature: signatureOfNoEffect(entry, outcome),
  }
}
