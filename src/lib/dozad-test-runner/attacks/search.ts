import { type AttackEvaluation, evaluateAttackFull } from '@/lib/dozad-ai/attack-scores'
import type { LethalCheck } from '@/lib/dozad-ai/lethal'
import { highest } from '@/lib/dozad-ai/score-sheet'
import { fightersOf, type SimCard } from '@/lib/dozad-ai/sim-side'
import { POWER_PER_DON } from '@/lib/dozad-keywords'
import type { Turn } from '../game'

export type AttackPhase = Turn & {
  /** The cards that have yet to attack. */
  attackers: SimCard[]
  lethal: LethalCheck
  /** The defender's counter values that this phase has not used up, largest first. */
  counterPool: number[]
  donAtStart: number
}

export type ScoredTarget = { target: SimCard; evaluation: AttackEvaluation }

/** One attacker with a given number of DON!!, against every target. */
export type Swing = { attacker: SimCard; don: number; best: ScoredTarget; targets: ScoredTarget[] }

/** The best swing, and all swings of its attacker from no DON!! upward. */
export type AttackPick = Swing & { swings: Swing[] }

/**
 * Returns the attack with the highest score. It tries every attacker with every possible number of DON!!
 * against every target, even active Characters. If scores are equal, the earlier attacker wins, then the
 * lower number of DON!!.
 */
export function searchAttack(phase: AttackPhase): AttackPick | undefined {
  const targets = fightersOf(phase.op)
  if (targets.length === 0) return undefined
  const picks = phase.attackers.map((_, attackerIdx) => {
    const swings = Array.from({ length: phase.me.activeDon + 1 }, (_, don) =>
      trySwing(phase, attackerIdx, don, targets),
    )
    return { ...highest(swings, scoreOf)!, swings }
  })
  return highest(picks, scoreOf)
}

const scoreOf = (swing: Swing) => swing.best.evaluation.total

export function powerWith(attacker: SimCard, don: number): number {
  return attacker.power + POWER_PER_DON * don
}

function trySwing(phase: AttackPhase, attackerIdx: number, don: number, cards: SimCard[]): Swing {
  const { op, counterPool, lethal, threat, attackers } = phase
  const attacker = attackers[attackerIdx]!
  const strengthened = { ...attacker, power: powerWith(attacker, don) }
  const targets = cards.map((target) => ({
    target,
    evaluation: evaluateAttackFull({
      attacker: strengthened,
      target,
      isLeaderTarget: target === op.leader,
      op,
      counterPool,
      lethal,
      threat,
      remainingAttackers: attackers,
      attackerIdx,
      donAdd: don,
    }),
  }))
  return { attacker, don, best: highest(targets, ({ evaluation }) => evaluation.total)!, targets }
}
