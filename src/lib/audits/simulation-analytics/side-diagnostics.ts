// Statistics on how one side chose its attacks. Only the Hard AI records its decisions; those of the other
// profiles are derived from the attacks.
import type { HardDecisionType } from '@/lib/dozad-ai/hard/attack-telemetry'
import type { AiProfileId } from '@/lib/dozad-ai/profile-table'
import type { BoardSide } from '@/lib/dozad-rules'
import type { SimAttackEval } from '@/lib/dozad-test-runner/attacks/records'
import type { SimTurnTrace } from '@/lib/dozad-test-runner/game-records'
import { zeros } from './figures'

/**
 * The order of the keys is also the order of `FAILURE_KEYS` and of the counters made from it.
 */
export const FAILURE_LABELS = {
  blocker_stopped: 'Blocker stopped',
  insufficient_power: 'Insufficient power',
  insufficient_attackers: 'Insufficient attackers',
  trigger_changed_state: 'Trigger changed state',
  countered_out: 'Countered out',
  low_confidence_rejected: 'Low-confidence rejected',
  unknown: 'Unknown',
}

export const TARGET_LABELS = {
  leader: 'Leader',
  attacker: 'Attacker',
  blocker: 'Blocker',
  value_engine: 'Value Engine',
  other_character: 'Other Character',
}

type FailureKey = keyof typeof FAILURE_LABELS
type TargetKey = keyof typeof TARGET_LABELS

export const FAILURE_KEYS = Object.keys(FAILURE_LABELS) as FailureKey[]
export const TARGET_KEYS = Object.keys(TARGET_LABELS) as TargetKey[]
const RACE_STATES = ['ahead', 'even', 'behind'] as const

/**
 * Both types follow from the functions that make the empty records, so a field added there is also
 * known to the type and to `normalizeSideDiagnostics`.
 */
export type SideDiagnostics = ReturnType<typeof emptySide>
export type ScoreAccumulator = ReturnType<typeof emptyAcc>

/**
 * Sums and counts behind the two average scores. They are kept outside the diagnostics, where
 * `ingestTurn` leaves the averages untouched.
 */
export const emptyAcc = () => zeros(['pressureSum', 'pressureCount', 'removalSum', 'removalCount'])

/**
 * Makes a new record for each side, since `ingestTurn` changes it in place. All counters start at
 * 0, so a side without turns still has a complete record.
 */
export function emptySide(side: BoardSide, profile: AiProfileId) {
  return {
    side,
    profile,
    // The first six fields are about turns, all others are about attacks.
    lethalChecks: 0,
    lethalOpportunitiesFound: 0,
    lethalAttempts: 0,
    lethalSucceeded: 0,
    lethalSuccessRate: 0,
    threatEvaluations: 0,
    leaderPressureDecisions: 0,
    threatRemovalDecisions: 0,
    normalFallbacks: 0,
    failureReasons: zeros(FAILURE_KEYS),
    targetSelection: zeros(TARGET_KEYS),
    raceStateDistribution: zeros(RACE_STATES),
    leaderPressureByRaceState: zeros(RACE_STATES),
    threatRemovalByRaceState: zeros(RACE_STATES),
    redirectedToLeader: 0,
    redirectedToThreat: 0,
    lowValueTargetsIgnored: 0,
    avgLeaderPressureScore: 0,
    avgThreatRemovalScore: 0,
    highConfidenceLethals: 0,
    mediumConfidenceLethals: 0,
    lowConfidenceRejected: 0,
    successfulHighConfidenceLethals: 0,
    successfulMediumConfidenceLethals: 0,
  }
}

/**
 * The first match decides: a blocker with 6000 power is a `blocker`, not an `attacker`. Other
 * Characters are an `attacker` from 5000 on, and an unknown power counts as 0.
 */
export function classifyTarget({ target, targetHasBlocker, targetPower = 0 }: SimAttackEval): TargetKey {
  if (target === 'leader') return 'leader'
  if (targetHasBlocker) return 'blocker'
  return targetPower >= 5000 ? 'attacker' : 'other_character'
}

/**
 * Derives from the attack itself why it failed, or returns null if nothing explains it. The order
 * of the checks matters, as several can apply: an attack that was blocked and also countered is
 * `blocker_stopped`.
 */
export function classifyFailure(attack: SimAttackEval): FailureKey | null {
  const refusal = attack.blockedReason?.toLowerCase() ?? ''
  if (/blocker|blocked/.test(refusal)) return 'blocker_stopped'
  if (refusal.includes('counter') || attack.counterCardsConsumed > 0) return 'countered_out'
  if (/power|insufficient/.test(refusal)) return 'insufficient_power'
  // Reached only when neither a block, a counter nor a lack of power was found. An attack on the
  // Leader that resolved without taking Life is then put down to a trigger.
  return attack.resolved && attack.target === 'leader' && !attack.lifeLost ? 'trigger_changed_state' : null
}

/**
 * Hard's own record takes precedence. For other attacks the decision follows from the target, and
 * a detected lethal counts as an attempt only against the Leader, unless the override was
 * triggered.
 */
function decisionOf(attack: SimAttackEval): HardDecisionType {
  if (attack.hardThreat) return attack.hardThreat.decisionType
  const isOnLeader = attack.target === 'leader'
  if (attack.lethalOverrideTriggered || (attack.lethalDetected && isOnLeader)) return 'lethal_attempt'
  return isOnLeader ? 'leader_pressure' : 'threat_removal'
}

/**
 * Returns whether an attack hits the Leader. The winning attack takes no Life card, as there is none left.
 */
const hitsLeader = (attack: SimAttackEval) =>
  attack.lifeLost === true || (attack.target === 'leader' && attack.attackWouldConnect)

/**
 * Accepts Hard's own record of success as well, for attempts whose hit can't be seen from the
 * other fields.
 */
const succeeds = (attack: SimAttackEval) => hitsLeader(attack) || attack.hardLethal?.lethalSucceeded === true

/**
 * Adds one turn to `side` and `acc`, both changed in place. The turn must belong to that side, as
 * `activeSide` isn't checked here. The counters in this function rise by at most 1 per turn, so
 * `lethalSucceeded` can't exceed `lethalAttempts`.
 */
export function ingestTurn(side: SideDiagnostics, acc: ScoreAccumulator, { attackEvals }: SimTurnTrace) {
  const attempts = attackEvals.filter((attack) => decisionOf(attack) === 'lethal_attempt')
  side.lethalChecks++
  if (attackEvals.length > 0) side.threatEvaluations++
  if (attackEvals.some((attack) => attack.lethalDetected)) side.lethalOpportunitiesFound++
  if (attempts.length > 0) side.lethalAttempts++
  if (attempts.some(succeeds)) side.lethalSucceeded++
  // From here on each attack counts. A countered attempt followed by the winning blow is one
  // successful attempt for the turn, and also one `countered_out`.
  for (const attempt of attempts) ingestLethalAttempt(side, attempt)
  // Includes the lethal attempts, so that their targets are counted too.
  for (const attack of attackEvals) ingestDecision(side, acc, attack)
}

function ingestLethalAttempt(side: SideDiagnostics, attack: SimAttackEval) {
  // Attacks without a record of Hard have no confidence and skip both branches below.
  const { lethalConfidence, lethalFailedReason } = attack.hardLethal ?? {}
  if (lethalConfidence === 'high') {
    side.highConfidenceLethals++
    if (succeeds(attack)) side.successfulHighConfidenceLethals++
  } else if (lethalConfidence === 'medium') {
    side.mediumConfidenceLethals++
    if (succeeds(attack)) side.successfulMediumConfidenceLethals++
  }
  // An attack that hit needs no reason for failure.
  if (hitsLeader(attack)) return
  // Accepts the recorded reason only if it is a known key. Any other text would create a counter
  // that starts from undefined and becomes NaN.
  const named = FAILURE_KEYS.find((key) => key === lethalFailedReason)
  side.failureReasons[named ?? classifyFailure(attack) ?? 'unknown']++
}

function ingestDecision(side: SideDiagnostics, acc: ScoreAccumulator, attack: SimAttackEval) {
  const decision = decisionOf(attack)
  // Lethal attempts are left out of these counters, since `ingestTurn` counts them per turn. Any
  // kind of decision not named here is a fallback.
  if (decision === 'leader_pressure') side.leaderPressureDecisions++
  else if (decision === 'threat_removal') side.threatRemovalDecisions++
  else if (decision !== 'lethal_attempt') side.normalFallbacks++
  if (attack.hardLethal?.lethalConfidenceRejected) side.lowConfidenceRejected++
  side.targetSelection[classifyTarget(attack)]++

  const threat = attack.hardThreat
  // What follows exists only in Hard's records, so these counters stay at 0 for the other
  // profiles.
  if (!threat) return
  const race = threat.raceStateClassification
  side.raceStateDistribution[race]++
  if (decision === 'leader_pressure') side.leaderPressureByRaceState[race]++
  if (decision === 'threat_removal') side.threatRemovalByRaceState[race]++
  if (threat.redirectedToLeader) side.redirectedToLeader++
  if (threat.redirectedToThreat) side.redirectedToThreat++
  if (threat.lowValueIgnored) side.lowValueTargetsIgnored++
  // Both scores are added for each recorded decision, whichever of the two was chosen, so the
  // averages cover the same attacks.
  acc.pressureSum += threat.leaderPressureScore
  acc.pressureCount++
  acc.removalSum += threat.threatRemovalScore
  acc.removalCount++
}

/** Adds the fields that an older stored record lacks. */
export function normalizeSideDiagnostics(raw?: Partial<SideDiagnostics>): SideDiagnostics {
  // Side and profile given here are used only if the stored record has none.
  return fillIn(emptySide('player', 'normal'), raw)
}

/** Returns an object with exactly the keys of `empty`, at every depth, filled with the stored values. */
function fillIn<Shape extends object>(empty: Shape, stored?: Partial<Shape>): Shape {
  // Goes by the keys of `empty`, so obsolete keys of the stored record disappear and missing ones
  // get their default.
  const entries = Object.entries(empty).map(([key, fallback]) => {
    const value = stored?.[key as keyof Shape]
    // Nested counters are filled in the same way: a stored `{ unknown: 2 }` becomes all seven
    // reasons with six zeros. A default must not be null, because its type is also "object" and
    // `Object.entries` would throw.
    return [key, typeof fallback === 'object' ? fillIn(fallback, value ?? {}) : (value ?? fallback)]
  })
  return Object.fromEntries(entries)
}
