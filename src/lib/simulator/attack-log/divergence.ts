// Compares the recorded result of an attack with the result expected from the powers of both cards.
import type { AttackDecisionEntry, AttackOutcome } from './attack-decision-log'

export type ExpectedResult = 'KO' | 'Leader damage' | 'No damage (insufficient power)'

export type ActualResult =
  'Unknown' | 'Unresolved' | 'Character KO' | 'Blocked' | 'Leader damage' | 'Counter forced' | 'No effect'

/** The stage of an attack at which the recorded result deviated from the expected one. */
export type DivergenceStage =
  | 'OK'
  | 'Attack declaration'
  | 'Target acquisition'
  | 'Power comparison'
  | 'KO determination'
  | 'Trigger execution'
  | 'Board state mutation'

/**
 * Looks at the two powers only. A tie goes to the attacker: 5000 against 5000 is expected to
 * succeed. Counters and blockers are left out on purpose of the comparison and are accounted for
 * when a deviation is explained.
 */
export function expectedFor({ attackerPower, targetPower, targetKind }: AttackDecisionEntry): {
  expected: ExpectedResult
  attackType: 'leader-attack' | 'character-attack'
} {
  const success = targetKind === 'character' ? 'KO' : 'Leader damage'
  return {
    expected: attackerPower < targetPower ? 'No damage (insufficient power)' : success,
    attackType: targetKind === 'leader' ? 'leader-attack' : 'character-attack',
  }
}

/**
 * Reduces the recorded flags to one result. Several flags can be set at once, so the order of the
 * checks decides which one counts.
 */
export function actualFor({ outcome, executed, targetKind }: AttackDecisionEntry): ActualResult {
  // Without an outcome, an attack that was carried out is "Unknown", while one that never happened
  // is "Unresolved".
  if (!outcome) return executed ? 'Unknown' : 'Unresolved'
  if (!outcome.resolved) return 'Unresolved'
  // Comes before the check for a block, so a character attack with both flags counts as a K.O.
  if (outcome.lethal && targetKind === 'character') return 'Character KO'
  if (outcome.blocked) return 'Blocked'
  if (outcome.damageDealt > 0 && targetKind === 'leader') return 'Leader damage'
  if (outcome.counterForced || outcome.counterPowerSpent > 0) return 'Counter forced'
  // Leader damage has returned above, so damage that is left here belongs to a character and
  // counts as a K.O.
  return outcome.damageDealt > 0 ? 'Character KO' : 'No effect'
}

/**
 * A blocked or countered attack on a leader matches, but a K.O. prevented the same way does not:
 * it goes on to `explainSurvival`, which can still give it the stage "OK". "Unknown" and
 * "Unresolved" are in no list, so such rows always diverge.
 */
const MATCHING_RESULTS: Record<ExpectedResult, ActualResult[]> = {
  KO: ['Character KO'],
  'Leader damage': ['Leader damage', 'Blocked', 'Counter forced'],
  'No damage (insufficient power)': ['No effect', 'Blocked', 'Counter forced'],
}

type Divergence = { stage: DivergenceStage; reason: string }

const at = (stage: DivergenceStage, reason: string): Divergence => ({ stage, reason })

const NO_DIVERGENCE = at('OK', 'expected matches actual')

/**
 * Finds the earliest stage that explains the deviation. The checks follow the course of an attack:
 * declared, resolved, then compared with the expectation.
 */
export function classifyDivergence(
  entry: AttackDecisionEntry,
  expected: ExpectedResult,
  actual: ActualResult,
): Divergence {
  const { outcome, attackerPower, targetPower } = entry
  // Must come before the check for an outcome. A refused attack has none either and would
  // otherwise be reported as a lost target.
  if (!entry.executed) {
    return at('Attack declaration', 'AI selected an attack but the validator/declaration step rejected it')
  }
  if (!outcome)
    return at('Target acquisition', 'executed=true but no outcome recorded (target/resolve hook missing)')
  if (!outcome.resolved) {
    return at('Target acquisition', 'attack reached resolver but never resolved (target lost / interrupted)')
  }
  if (expected === 'KO' && actual !== 'Character KO') return explainSurvival(entry, outcome)
  if (expected === 'Leader damage' && actual !== 'Leader damage')
    return explainNoDamage(entry, outcome, actual)
  // For example, 4000 against 5000 with the lethal flag set on a character.
  if (expected === 'No damage (insufficient power)' && actual === 'Character KO') {
    return at('Board state mutation', `KO recorded despite attacker ${attackerPower} < target ${targetPower}`)
  }
  return NO_DIVERGENCE
}

/**
 * The counter adds to the target's power, and a tie still favors the attacker. With 6000 against
 * 5000, a counter of 1000 is not enough (6000 < 6000 is false), but 2000 is (6000 < 7000).
 */
function wasOutCountered({ attackerPower, targetPower }: AttackDecisionEntry, counter: number): boolean {
  return counter > 0 && attackerPower < targetPower + counter
}

/**
 * Legal reasons come first, so a block or a sufficient counter ends the search with "OK".
 */
function explainSurvival(
  entry: AttackDecisionEntry,
  { blocked, counterPowerSpent: counter }: AttackOutcome,
): Divergence {
  const { attackerPower, targetPower } = entry
  if (blocked) return at('OK', 'blocked by Blocker — legal outcome')
  if (wasOutCountered(entry, counter)) return at('OK', `countered (+${counter}) — power no longer ≥ target`)
  if (counter === 0 && attackerPower >= targetPower) {
    return at(
      'KO determination',
      `power ${attackerPower} ≥ target ${targetPower}, no counter, no blocker — KO should have fired but resolver did not flag lethal`,
    )
  }
  // An expected K.O. gets here when a counter was spent but was too small, such as 1000 for 6000
  // against 5000.
  return at(
    'Power comparison',
    `power comparison divergence: attacker ${attackerPower} vs target ${targetPower} (+ctr ${counter})`,
  )
}

/**
 * `rowOf` already accepts blocked and countered hits on a leader as matching, so from there mainly
 * hits without effect arrive. The checks for a block and a counter matter when
 * `classifyDivergence` is called directly.
 */
function explainNoDamage(
  entry: AttackDecisionEntry,
  outcome: AttackOutcome,
  actual: ActualResult,
): Divergence {
  const counter = outcome.counterPowerSpent
  if (outcome.blocked) return at('OK', 'blocker prevented damage')
  if (wasOutCountered(entry, counter)) return at('OK', `countered (+${counter})`)
  return actual === 'No effect' && counter === 0
    ? at('Trigger execution', 'leader hit resolved with no counter/block but no life damage applied')
    : at('Trigger execution', `leader attack landed but actual=${actual}`)
}

export type CombatResolutionRow = ReturnType<typeof rowOf>

/** A row can be `diverged` and still have the stage "OK", for example if a K.O. was legally countered. */
export function rowOf(entry: AttackDecisionEntry) {
  const { ts, source, attacker, attackerPower, target, targetKind, targetPower, outcome } = entry
  const { expected, attackType } = expectedFor(entry)
  const actual = actualFor(entry)
  const diverged = !MATCHING_RESULTS[expected].includes(actual)
  const { stage, reason } = diverged ? classifyDivergence(entry, expected, actual) : NO_DIVERGENCE
  // Missing outcomes turn into 0 and false, so these columns alone don't tell "no counter" from
  // "not recorded". `actual` does.
  return {
    ts,
    source,
    attacker,
    attackerPower,
    target,
    targetKind,
    targetPower,
    attackType,
    counterSpent: outcome?.counterPowerSpent ?? 0,
    blockerUsed: outcome?.blocked ?? false,
    damageDealt: outcome?.damageDealt ?? 0,
    expected,
    actual,
    diverged,
    divergenceStage: stage,
    divergenceReason: reason,
  }
}
