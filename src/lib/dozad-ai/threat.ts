/*
 * Estimates how dangerous the other side's board will be on its next turn, then rates cards as
 * answers to it. `scoreOpponentThreat` reduces both sides to a few numbers, gets a risk in percent
 * from `lethalRisk`, and derives the flags and the score from these. Its result is the input of
 * `scoreThreatResponse`, so it must be computed first, and again once either side has changed.
 */
import { DEFAULT_LEADER_POWER } from '@/lib/dozad-keywords'
import { addTerms, type Breakdown, firstOf } from './score-sheet'
import { fightersOf, type SimCard, type SimSide } from './sim-side'

/** The danger that the other side's board poses on its next turn. */
export type ThreatAssessment = {
  score: number
  breakdown: Breakdown
  /**
   * Counts the Leader, if there is one, and the Characters, rested or not.
   */
  projectedEnemyAttacks: number
  /** From 0 to 1. */
  projectedEnemyLethalRisk: number
  enemyTopPower: number
  enemyBlockersAlive: number
  /**
   * Names, not uids: two copies of a Character appear twice. The Leader is left out.
   */
  enemyKeyTargets: string[]
  needBlocker: boolean
  preferKO: boolean
  preserveLife: boolean
}

const countBlockers = (side: SimSide) => side.characters.filter((card) => card.hasBlocker).length

export function scoreOpponentThreat({ me, op }: { me: SimSide; op: SimSide }): ThreatAssessment {
  const life = me.life.length
  const attackers = fightersOf(op)
  const attacks = attackers.length
  // The leading 0 covers a side without attackers, for which `Math.max` would return -Infinity.
  const topPower = Math.max(0, ...attackers.map((card) => card.power))
  const enemyBlockers = countBlockers(op)
  const myBlockers = countBlockers(me)
  const risk = lethalRisk(me, attacks, topPower)
  // At high risk, one blocker is enough to clear the flag. If attacks outnumber Life, such as 3
  // attacks against 2 Life, it takes two.
  const needBlocker = (risk >= 45 && myBlockers === 0) || (attacks >= life + 1 && myBlockers < 2)
  const preserveLife = risk >= 60 && life <= 2

  // The rows within each `firstOf` run from the strictest down, since 7000 power would pass all
  // three tests.
  const { total, breakdown } = addTerms([
    ['projected attacks', 3 * attacks],
    firstOf(
      ['high-power attacker', 10, topPower >= 7000],
      ['mid-power attacker', 6, topPower >= 6000],
      ['low-power attacker', 3, topPower >= 5000],
    ),
    ['op blockers alive', 4 * enemyBlockers, enemyBlockers > 0],
    firstOf(
      ['LETHAL RISK', 30, risk >= 70],
      ['lethal risk (high)', 18, risk >= 45],
      ['lethal risk (mid)', 8, risk >= 25],
    ),
    ['need blocker', 12, needBlocker],
    ['preserve life', 8, preserveLife],
  ])
  // The risk leaves as a fraction, so 45 becomes 0.45. `preferKO` sets in earlier than
  // `needBlocker`: a risk of 35, a 6000 power attacker or a single blocker is enough.
  return {
    score: total,
    breakdown,
    projectedEnemyAttacks: attacks,
    projectedEnemyLethalRisk: risk / 100,
    enemyTopPower: topPower,
    enemyBlockersAlive: enemyBlockers,
    enemyKeyTargets: op.characters
      .filter((card) => card.power >= 5000 || card.hasBlocker)
      .map((card) => card.name),
    needBlocker,
    preferKO: risk >= 35 || topPower >= 6000 || enemyBlockers >= 1,
    preserveLife,
  }
}

/** Returns the risk in percent, since sums of fractions could miss the thresholds by a rounding error. */
function lethalRisk(me: SimSide, attacks: number, topPower: number): number {
  const life = me.life.length
  // Each card in hand is assumed to be worth 1500, whatever its own `counter` says.
  const counters = 1500 * me.hand.length
  // `||` rather than `??`, so that a Leader power of 0 also gives way to the default.
  const gap = topPower - (me.leader?.power || DEFAULT_LEADER_POWER)
  // With 2 Life, 2 cards in hand and a 5000 power Leader, 3 attacks of up to 7000 give 40 + 20 +
  // 20 = 80. The last row fails, as the counters are exactly 3000.
  const { total } = addTerms([
    ['an attack for every Life', 40, attacks >= life],
    ['last Life', 30, life <= 1],
    ['low Life', 20, life <= 2 && attacks >= 2],
    ['outpowered', 20, gap >= 2000 && counters < 2000 * attacks],
    ['few counters', 15, counters < 3000 && attacks >= 2],
  ])
  // All five rows can apply at once and add up to 125.
  return Math.min(100, total)
}

/** A broad test for removal: under pressure, anything that may clear the board will do. */
const MAY_REMOVE = /\bk\.?o\b|\breturn\b.*\bhand\b|\btrash\b|-\d{4}\s*power/i

/**
 * The bonus is negative when only the greedy row applies.
 */
export type ThreatResponse = { bonus: number; breakdown: Breakdown }

/** Scores how well playing a card responds to the threat. */
export function scoreThreatResponse(
  card: SimCard,
  threat: ThreatAssessment,
  { op }: { op: SimSide },
): ThreatResponse {
  const isRemoval = MAY_REMOVE.test(card.effect)
  const isGreedy = card.cost >= 5 && !card.hasBlocker && !isRemoval
  // The threshold is 0.6 and not 60, as the assessment holds a fraction. A blocker that also
  // removes can get 18 + 14 = 32, but removal counts only if there is a Character to hit.
  const { total, breakdown } = addTerms([
    ['threat: play blocker', 18, threat.needBlocker && card.hasBlocker],
    ['threat: removal vs threat', 14, threat.preferKO && isRemoval && op.characters.length > 0],
    ['threat: defender body', 6, threat.needBlocker && card.power >= 5000 && !card.hasBlocker],
    ['threat: greedy under pressure', -10, threat.projectedEnemyLethalRisk >= 0.6 && isGreedy],
  ])
  return { bonus: total, breakdown }
}
