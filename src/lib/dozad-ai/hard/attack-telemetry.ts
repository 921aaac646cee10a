/*
 * Defines the records that explain a Hard attack decision and the helpers that fill them. The
 * lethal record is built in one go from the lethal check and the attack that follows it, if there
 * is one. The threat record is layered instead: it starts from a complete set of neutral defaults,
 * over which callers spread partial records such as the one stamped from the rated pick. Nothing
 * here chooses an attack.
 */
import type { AiAttackCandidate } from '../attack-choice'
import type { AttackValue } from './attack-value'
import type { BlockerClass } from './blocker-class'
import type { HardLethalCheck, LethalFailure, LethalTier } from './lethal'
import type { RaceState } from './race'
import { THREAT_BASELINE_EVEN } from './tuning'

// Each record describes one decision, so most of its counts are 0 or 1.

export type HardLethalTelemetry = {
  lethalCheckPerformed: boolean
  lethalAvailable: boolean
  lethalAttempted: boolean
  /** A prediction made before the attack, not its actual result. */
  lethalSucceeded: boolean
  /**
   * Null only if no lethal was missed and the check itself gave no reason.
   */
  lethalFailedReason: LethalFailure | null
  recommendedAttackSequence: string[]
  requiredDONAllocation: number
  reason: string
  lethalConfidence: LethalTier | null
  /** Always false: lethal lines are attempted at any confidence. */
  lethalConfidenceRejected: boolean
  lethalConfidenceReasons: string[]
  lethalOpportunityCount: number
  lethalAttemptCount: number
  /**
   * Counts predicted successes, since it is derived from `lethalSucceeded`.
   */
  lethalConversionCount: number
  missedLethalCount: number
}

/**
 * An `attempt` of undefined means that no attack of the lethal line is being made, whether or not
 * the check found one.
 */
export function lethalTelemetry(
  check: HardLethalCheck,
  attempt: AiAttackCandidate | undefined,
  opponentLife: number,
): HardLethalTelemetry {
  const isAttempted = attempt !== undefined
  const isMissed = check.lethalAvailable && !isAttempted
  // Judges this single attack, not the whole sequence. At 0 Life any attempt counts as a success;
  // at 1 Life it needs an expected damage of at least 1. At 2 Life it is false even with an
  // expected damage of 2.
  const succeeds = isAttempted && (opponentLife === 0 || (opponentLife === 1 && attempt.expectedDamage >= 1))
  // A missed lethal replaces the check's own failure reason, because there the check succeeded and
  // the lack of a matching Leader attack is what stopped it.
  return {
    lethalCheckPerformed: true,
    lethalAvailable: check.lethalAvailable,
    lethalAttempted: isAttempted,
    lethalSucceeded: succeeds,
    lethalFailedReason: isMissed ? 'no_legal_leader_attack' : check.failedReason,
    recommendedAttackSequence: check.recommendedAttackSequence,
    requiredDONAllocation: check.requiredDONAllocation,
    reason: check.reason,
    lethalConfidence: check.confidence,
    lethalConfidenceRejected: false,
    lethalConfidenceReasons: check.confidenceReasons,
    lethalOpportunityCount: Number(check.lethalAvailable),
    lethalAttemptCount: Number(isAttempted),
    lethalConversionCount: Number(succeeds),
    missedLethalCount: Number(isMissed),
  }
}

export type HardDecisionType = 'lethal_attempt' | 'threat_removal' | 'leader_pressure' | 'normal_fallback'

export type HardThreatTelemetry = {
  threatEvaluationPerformed: boolean
  highestThreatScore: number
  selectedThreatTarget: { uid: string; name: string } | null
  /**
   * Stays at `normal_fallback` unless a later layer replaces it.
   */
  decisionType: HardDecisionType
  attackedLeaderReason: string | null
  attackedCharacterReason: string | null
  opponentCanThreatenLethalNextTurn: boolean
  reason: string
  raceStateClassification: RaceState
  /** This score and the next are only recorded; no decision uses them. */
  leaderPressureScore: number
  threatRemovalScore: number
  targetPriorityReason: string
  appliedThreatBaseline: number
  redirectedToLeader: boolean
  redirectedToThreat: boolean
  lowValueIgnored: boolean
  lowValueCandidateCount: number
  attackValueScore: number
  attackValueClass: AttackValue['classification']
  /**
   * Holds at most the first three reasons of the rating, so they needn't add up to the recorded
   * score.
   */
  attackValueReasons: string[]
  highValueAttacks: number
  lowValueAttacks: number
  leaderAttacks: number
  characterAttacks: number
  attackValueOverride: number
  /** This count and the next stay 0: the pass guard belongs to the main phase. */
  passGuardTriggered: number
  passGuardPrevented: number
  opponentBlockerTargeted: number
  opponentCriticalBlockerTargeted: number
  /**
   * Null if the target isn't a blocker, which includes every attack on a Leader.
   */
  opponentBlockerClass: BlockerClass | null
}

export function emptyThreatTelemetry(): HardThreatTelemetry {
  // Every field gets a value here, so that a decision which returns early still carries a complete
  // record. The reasons array is new on each call and isn't shared between decisions.
  return {
    threatEvaluationPerformed: false,
    highestThreatScore: 0,
    selectedThreatTarget: null,
    decisionType: 'normal_fallback',
    attackedLeaderReason: null,
    attackedCharacterReason: null,
    opponentCanThreatenLethalNextTurn: false,
    reason: '',
    raceStateClassification: 'even',
    leaderPressureScore: 0,
    threatRemovalScore: 0,
    targetPriorityReason: '',
    appliedThreatBaseline: THREAT_BASELINE_EVEN,
    redirectedToLeader: false,
    redirectedToThreat: false,
    lowValueIgnored: false,
    lowValueCandidateCount: 0,
    attackValueScore: 0,
    attackValueClass: 'medium',
    attackValueReasons: [],
    highValueAttacks: 0,
    lowValueAttacks: 0,
    leaderAttacks: 0,
    characterAttacks: 0,
    attackValueOverride: 0,
    passGuardTriggered: 0,
    passGuardPrevented: 0,
    opponentBlockerTargeted: 0,
    opponentCriticalBlockerTargeted: 0,
    opponentBlockerClass: null,
  }
}

/** An attacker and its target as ranked by the Normal opponent, with the Hard opponent's rating of them. */
export type RatedPair = {
  pair: AiAttackCandidate
  value: AttackValue
  /**
   * Undefined if the target has no entry among the classified opposing blockers.
   */
  blockerClass: BlockerClass | undefined
}

/** Returns the telemetry fields that describe the final pick. */
export function stampAttackValue({ pair, value, blockerClass }: RatedPair): Partial<HardThreatTelemetry> {
  // Both the value class and the target kind become 0 or 1 flags, so records can be summed over
  // many decisions. A medium attack sets neither the high nor the low flag.
  return {
    attackValueScore: value.total,
    attackValueClass: value.classification,
    attackValueReasons: value.reasons.slice(0, 3),
    highValueAttacks: Number(value.classification === 'high'),
    lowValueAttacks: Number(value.classification === 'low'),
    leaderAttacks: Number(pair.targetKind === 'leader'),
    characterAttacks: Number(pair.targetKind === 'character'),
    opponentBlockerTargeted: Number(blockerClass !== undefined),
    opponentCriticalBlockerTargeted: Number(blockerClass === 'critical'),
    opponentBlockerClass: blockerClass ?? null,
  }
}
