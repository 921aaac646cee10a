// The three kinds of entries that the opponent logs on the practice board. None has an outcome.
import type { AiAttackCandidate } from '@/lib/dozad-ai/attack-choice'
import type { LegalityResult } from '@/lib/dozad-rules'
import type { BattleZone } from '@/lib/simulator/engine/board'
import type { AttackDecisionEntry } from './attack-decision-log'

/** `turn` is the turn number of the opponent's board. */
type Moment = { now: number; turn: number }

type Decision = { chosen: AiAttackCandidate; ranked: readonly AiAttackCandidate[] }

function describeMoment({ now, turn }: Moment) {
  return { ts: now, source: 'solo', matchupLabel: 'Solo Playtest', turn: turn || 1 } as const
}

function describeChoice({ chosen, ranked }: Decision) {
  return {
    attacker: chosen.attackerName,
    attackerPower: chosen.attackerPower,
    target: chosen.targetName,
    targetKind: chosen.targetKind,
    targetPower: chosen.targetEffectivePower,
    score: chosen.score,
    breakdown: chosen.breakdown,
    reasons: chosen.reasons,
    alternativesConsidered: Math.max(0, ranked.length - 1),
  }
}

export function declaredAttackEntry(decision: Decision, moment: Moment): AttackDecisionEntry {
  const { chosen, ranked } = decision
  const runnerUp = ranked.find(
    (pair) => pair.attackerUid !== chosen.attackerUid || pair.targetUid !== chosen.targetUid,
  )
  return {
    ...describeMoment(moment),
    ...describeChoice(decision),
    topAlternative: runnerUp
      ? { attacker: runnerUp.attackerName, target: runnerUp.targetName, score: runnerUp.score }
      : null,
    executed: true,
    reasonChosen: chosen.reasons[0] ?? `score=${chosen.score}`,
  }
}

export function rejectedAttackEntry(
  decision: Decision,
  { code, reason }: LegalityResult,
  moment: Moment,
): AttackDecisionEntry {
  return {
    ...describeMoment(moment),
    ...describeChoice(decision),
    topAlternative: null,
    executed: false,
    reasonChosen: `validator rejected: ${code}`,
    validatorRejection: { code, reason, source: 'src/lib/dozad-rules → validateAttack' },
  }
}

/** A card's display name, and its power including attached DON!!. */
type Fighter = { name: string; power: number }

/**
 * Returns the entry for an attack phase that ended without an attack. It names the first card of each list,
 * so neither may be empty.
 */
export function missedOpportunityEntry(
  attackers: readonly Fighter[],
  targets: readonly (Fighter & { kind: BattleZone })[],
  moment: Moment,
): AttackDecisionEntry {
  const attacker = attackers[0]!
  const target = targets[0]!
  return {
    ...describeMoment(moment),
    attacker: attacker.name,
    attackerPower: attacker.power,
    target: target.name,
    targetKind: target.kind,
    targetPower: target.power,
    score: 0,
    breakdown: {},
    reasons: [],
    alternativesConsidered: attackers.length * targets.length - 1,
    executed: false,
    reasonChosen: 'AI ended attack phase with legal attackers available',
    missedOpportunity: {
      attacker: `${attacker.name} (${attacker.power})`,
      target: `${target.name} (${target.power})`,
      expectedScore: attacker.power - target.power,
    },
  }
}
