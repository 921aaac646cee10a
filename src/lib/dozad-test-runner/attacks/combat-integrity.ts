/*
 * Tallies attacks whose card data has gaps, without interrupting the game. A check is turned into
 * a list of failures, each a category with a reason, and these raise the counters of a report that
 * is changed in place. Detailed entries are added beside the counters until a cap is reached.
 */
import type { SimCard } from '@/lib/dozad-ai/sim-side'
import type { BoardSide } from '@/lib/dozad-rules'
import type { BattleZone } from '@/lib/simulator/engine/board'

/**
 * The categories for modifiers and DON!! stay 0: a headless game has no modifiers, and its DON!! are mere
 * counts.
 */
const NO_FAILURES = {
  missing_attacker_power: 0,
  missing_defender_power: 0,
  missing_character_meta: 0,
  missing_leader_meta: 0,
  missing_modifier_resolution: 0,
  missing_don_resolution: 0,
  unknown: 0,
}

/**
 * Derived from the zeroed counters, so a category added there gets both its type and its starting
 * count.
 */
export type CombatFailureCategory = keyof typeof NO_FAILURES

/** Counts the attacks for which card data was missing. */
export type CombatIntegrityReport = {
  checks: number
  /**
   * The number of checks with at least one failure. `failureType` counts every failure, and `details` lists
   * the first `MAX_DETAILS`.
   */
  failures: number
  /** Always 0: no check recovers a missing value. */
  recovered: number
  failureType: Record<CombatFailureCategory, number>
  details: CombatIntegrityDetail[]
}

/**
 * Describes one failure, not one attack: an attack with two gaps yields two entries that differ
 * only in `reason` and `category`.
 */
export type CombatIntegrityDetail = {
  turn: number
  side: BoardSide
  attackerName: string
  attackerCode: string
  attackerType: string
  defenderName: string
  defenderCode: string
  defenderKind: BattleZone
  reason: string
  category: CombatFailureCategory
  attackerBasePower: number
  attackerEffectivePower: number
  defenderPower: number
  donAttached: number
  recoveredFrom: 'none'
}

/**
 * Limits the memory a long run can take. The counters go on rising after the list is full.
 */
const MAX_DETAILS = 5000

export function createCombatIntegrityReport(): CombatIntegrityReport {
  // The counters must be copied, because `recordCombatCheck` increments them in place and reports
  // would otherwise share their counts.
  return { checks: 0, failures: 0, recovered: 0, failureType: { ...NO_FAILURES }, details: [] }
}

type CombatCheck = {
  side: BoardSide
  turn: number
  /**
   * Optional, like `defender`, so that a missing reference becomes a recorded failure instead of
   * an exception.
   */
  attacker?: SimCard
  attackerEffectivePower: number
  donAttached: number
  defender?: SimCard
  defenderKind: BattleZone
  defenderPower: number
}

export function recordCombatCheck(report: CombatIntegrityReport, check: CombatCheck): void {
  const failures = findFailures(check)
  report.checks++
  // Goes up by one however many failures were found. A Character with base power 0 and no DON!!
  // adds 1 here but 2 across `failureType`: one for its metadata and one for its effective power.
  if (failures.length > 0) report.failures++
  for (const [category, reason] of failures) {
    report.failureType[category]++
    if (report.details.length < MAX_DETAILS) report.details.push(toDetail(check, category, reason))
  }
}

type Failure = [CombatFailureCategory, reason: string]

const identify = ({ name, code }: SimCard) => `${name} (${code})`

function findFailures({
  attacker,
  attackerEffectivePower,
  defender,
  defenderKind,
  defenderPower,
}: CombatCheck): Failure[] {
  const failures: Failure[] = []
  if (!attacker) failures.push(['unknown', 'Attacker reference missing.'])
  // A power of 0 counts as missing.
  if (attacker && !attacker.power) {
    const category = attacker.type === 'LEADER' ? 'missing_leader_meta' : 'missing_character_meta'
    failures.push([category, `Attacker ${identify(attacker)} has no base power in card metadata.`])
  }
  // Separate from the base power check because attached DON!! can lift a base of 0, in which case
  // only the metadata failure remains.
  if (attacker && !attackerEffectivePower) {
    failures.push(['missing_attacker_power', `Attacker ${identify(attacker)} resolved to 0 effective power.`])
  }
  if (!defender)
    failures.push([`missing_${defenderKind}_meta`, `Defender reference missing for ${defenderKind} attack.`])
  if (defender && !defender.power) {
    failures.push([
      `missing_${defenderKind}_meta`,
      `Defender ${identify(defender)} has no base power in card metadata.`,
    ])
  }
  // Doesn't depend on the defender's reference, so a missing defender with power 0 is reported
  // under both categories.
  if (!defenderPower) {
    failures.push([
      'missing_defender_power',
      `Defender ${defender?.name || '?'} resolved to 0 effective power.`,
    ])
  }
  return failures
}

/**
 * Fills in placeholders for a missing card, so that every entry has all its fields.
 */
function toDetail(
  check: CombatCheck,
  category: CombatFailureCategory,
  reason: string,
): CombatIntegrityDetail {
  const { attacker, defender, defenderKind } = check
  return {
    turn: check.turn,
    side: check.side,
    attackerName: attacker?.name ?? '(unknown)',
    attackerCode: attacker?.code ?? '???',
    attackerType: attacker?.type ?? '',
    defenderName: defender?.name ?? (defenderKind === 'leader' ? 'Leader' : 'Character'),
    defenderCode: defender?.code ?? '???',
    defenderKind,
    reason,
    category,
    attackerBasePower: attacker?.power ?? 0,
    attackerEffectivePower: check.attackerEffectivePower,
    defenderPower: check.defenderPower,
    donAttached: check.donAttached,
    recoveredFrom: 'none',
  }
}
