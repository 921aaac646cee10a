/*
 * Builds the trace records for attacks and for attackers that the rules refused, both in one flat
 * shape. A record of an attack joins three sources: the search's pick, the attack as declared
 * after the variant, and the result of the counter simulation. The functions read the live phase,
 * so they must run before the new record is added to the trace, and for an attack after its
 * counters are spent.
 */
import { sum } from '@/lib/dozad-ai/score-sheet'
import type { SimCard, SimSide } from '@/lib/dozad-ai/sim-side'
import type { CounterSimulation } from '@/lib/simulator/engine/combat-windows'
import type { SimAttackAlternative, SimAttackEval } from './records'
import type { AttackPhase, AttackPick, ScoredTarget } from './search'
import type { Attack } from './variants'

/**
 * Serves as a zero-based position, as the new record isn't in the trace yet. Refusals don't take
 * up a number: after two attacks and one refusal, the next index is 2.
 */
const countResolved = ({ trace }: AttackPhase) => trace.attackEvals.filter(({ resolved }) => resolved).length

export function describeRefusal(phase: AttackPhase, attacker: SimCard, blockedReason: string): SimAttackEval {
  // A refused attacker never got a target, so the Leader stands in. Without a Leader, the name and
  // power are left out.
  const { leader } = phase.op
  // Nothing is spent on a refusal, so this one sum serves as the amount before, after and
  // remaining.
  const counterPower = sum(phase.counterPool)
  return {
    attacker: attacker.name,
    attackerCode: attacker.code,
    target: 'leader',
    ...(leader && { targetName: leader.name, targetPower: leader.power }),
    resolved: false,
    blockedReason,
    ...phase.lethal,
    lethalOverrideTriggered: false,
    estimatedCounterPower: counterPower,
    attackWouldConnect: false,
    counterCardsConsumed: 0,
    expectedRemainingCounterPower: counterPower,
    attackOrderIndex: countResolved(phase),
    counterBefore: counterPower,
    counterSpent: 0,
    counterAfter: counterPower,
    connectChance: 0,
    pressureValue: 0,
    lethalSetupValue: 0,
    donAvailable: phase.me.activeDon,
    donAttached: 0,
    chosenDistribution: 0,
    attackPowerBase: attacker.power,
    attackPowerWithDon: attacker.power,
    pressureBaselineNoDon: 0,
    alternativeDistributions: [],
    expectedCounterDrain: 0,
    expectedLifeDamage: 0,
    expectedKOValue: 0,
    expectedDONEfficiency: 0,
  }
}

/** Describes an attack after the counters are spent. `counterBefore` is the sum of the pool before that. */
export function describeAttack(
  phase: AttackPhase,
  pick: AttackPick,
  { attacker, don, power, target, targetKind }: Attack,
  { attackWouldConnect, counterCardsConsumed, counterBefore }: CounterSimulation & { counterBefore: number },
): SimAttackEval {
  // These values belong to the search's pick. A variant may have changed the target or the DON!!
  // since, so they can describe another attack than `target`, `power` and `don` do.
  const { total: score, breakdown, pressureValue, lethalSetupValue } = pick.best.evaluation
  const isLeaderTarget = targetKind === 'leader'
  const counterAfter = sum(phase.counterPool)
  // `map` creates a new array, so sorting leaves the order of `pick.targets` alone.
  const alternatives = pick.targets
    .map((scored) => toAlternative(scored, phase.op))
    .sort((a, b) => b.score - a.score)
  // `swings[0]` is the attack without DON!! and exists even when none is active. The efficiency
  // divides by `don + 1` to avoid dividing by 0 and keeps two decimals: a score of 500 with 2
  // DON!! gives 166.67.
  return {
    attacker: attacker.name,
    attackerCode: attacker.code,
    target: targetKind,
    targetName: target.name,
    targetPower: target.power,
    resolved: true,
    targetHasBlocker: !isLeaderTarget && target.hasBlocker,
    score,
    breakdown,
    alternatives,
    ...phase.lethal,
    lethalOverrideTriggered:
      phase.lethal.lethalDetected && isLeaderTarget && alternatives.some(answersThreat),
    estimatedCounterPower: counterBefore,
    attackWouldConnect,
    counterCardsConsumed,
    expectedRemainingCounterPower: counterAfter,
    attackOrderIndex: countResolved(phase),
    counterBefore,
    counterSpent: counterBefore - counterAfter,
    counterAfter,
    connectChance: Number(attackWouldConnect),
    pressureValue,
    lethalSetupValue,
    donAvailable: phase.donAtStart,
    donAttached: don,
    chosenDistribution: don,
    attackPowerBase: attacker.power,
    attackPowerWithDon: power,
    pressureBaselineNoDon: pick.swings[0]!.best.evaluation.pressureValue,
    alternativeDistributions: pick.swings.map(({ don, best: { evaluation } }) => ({
      don,
      score: evaluation.total,
      wouldConnect: evaluation.wouldConnect,
      pressureValue: evaluation.pressureValue,
    })),
    expectedCounterDrain: counterBefore - counterAfter,
    expectedLifeDamage: Number(isLeaderTarget && attackWouldConnect),
    expectedKOValue: !isLeaderTarget && attackWouldConnect ? target.power : 0,
    expectedDONEfficiency: Math.round((100 * score) / (don + 1)) / 100,
  }
}

/**
 * Recognises the Leader by identity and never reports it as a Blocker, whatever its card says.
 */
function toAlternative({ target, evaluation }: ScoredTarget, op: SimSide): SimAttackAlternative {
  const isLeader = target === op.leader
  return {
    target: isLeader ? 'leader' : 'character',
    targetName: target.name,
    score: evaluation.total,
    breakdown: evaluation.breakdown,
    hasBlocker: !isLeader && target.hasBlocker,
  }
}

/**
 * The label prefix is the only link to the threat assessment. If the scorer named these entries
 * differently, `lethalOverrideTriggered` would stay false. The presence of a label is enough; its
 * value isn't read.
 */
function answersThreat({ target, breakdown }: SimAttackAlternative): boolean {
  return target === 'character' && Object.keys(breakdown).some((label) => label.startsWith('threat:'))
}
