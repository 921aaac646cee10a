import { POWER_PER_DON } from '@/lib/dozad-keywords'
import type { BattleZone } from '@/lib/simulator/engine/board'
import { type Attacker, listAttackers } from './attackers'
import { type BestTargetPick, bestTargetScore } from './best-target'
import { estimateCounterPool } from './hidden-hand'
import { highest } from './score-sheet'
import { type AiDecisionInput, publicToSim } from './views'

export type AiDonInput = AiDecisionInput & { donBudget: number }

/**
 * DON!! to attach to one attacker. The `target…` fields and `reason` describe its best attack with the new
 * power.
 */
export type DonAttachment = {
  attackerUid: string
  attackerZone: BattleZone
  attackerName: string
  donToAttach: number
  currentPower: number
  newPower: number
  targetKind: BattleZone
  targetName: string
  targetPower: number
  /** How much these DON!! raise the attacker's best score. */
  expectedValue: number
  reason: string
}

export type DonAttackerEval = {
  attackerUid: string
  attackerName: string
  donAdded: number
  /** The best scores with 0, 1 and 2 more DON!!. */
  bestScoreAt: number[]
}

export type AiDonAllocation = {
  /** In the order in which to attach them. */
  attachments: DonAttachment[]
  donSpent: number
  donRemaining: number
  evaluated: DonAttackerEval[]
  engine: 'don-alloc-v1'
}

const DON_LEVELS = [0, 1, 2]

/**
 * An attacker with its best target for 0, 1 and 2 added DON!! (`picks`) and the number assigned so far
 * (`level`).
 */
type Curve = Attacker & { picks: BestTargetPick[]; level: number }

/**
 * Assigns one DON!! at a time to the attacker that gains the most from it, at most two to each, until the
 * budget is spent or no attacker gains anything.
 */
export function chooseDonAttachment(input: AiDonInput): AiDonAllocation {
  // A Leader can always be attacked, so if there is one, every level of a curve has a score
  const curves = input.donBudget > 0 && input.opponent.leader ? valueCurves(input) : []
  const attachments: DonAttachment[] = []
  let donSpent = 0
  for (; donSpent < input.donBudget; donSpent++) {
    const best = highest(curves, nextGain)
    if (!best || nextGain(best) <= 0) break
    appendStep(attachments, nextStep(best))
    best.level++
  }
  return {
    attachments,
    donSpent,
    donRemaining: input.donBudget - donSpent,
    evaluated: curves.map(({ card, level, picks }) => ({
      attackerUid: card.uid,
      attackerName: card.name,
      donAdded: level,
      bestScoreAt: picks.map((pick) => Math.round(pick.score)),
    })),
    engine: 'don-alloc-v1',
  }
}

function valueCurves(input: AiDecisionInput): Curve[] {
  const op = publicToSim(input.opponent)
  const pool = estimateCounterPool(input.opponent.handSize)
  return listAttackers(input).map((attacker) => ({
    ...attacker,
    picks: DON_LEVELS.map((don) =>
      bestTargetScore(
        { ...attacker.card, power: attacker.card.power + POWER_PER_DON * don },
        op,
        pool,
        input.style,
      ),
    ),
    level: 0,
  }))
}

function nextGain({ picks, level }: Curve): number {
  const next = picks[level + 1]
  return next ? next.score - picks[level]!.score : 0
}

function nextStep(curve: Curve): DonAttachment {
  const { card, zone, level } = curve
  const { targetKind, targetName, targetPower, reason } = curve.picks[level + 1]!
  const currentPower = card.power + POWER_PER_DON * level
  return {
    attackerUid: card.uid,
    attackerZone: zone,
    attackerName: card.name,
    donToAttach: 1,
    currentPower,
    newPower: currentPower + POWER_PER_DON,
    targetKind,
    targetName,
    targetPower,
    expectedValue: Math.round(nextGain(curve)),
    reason,
  }
}

/** Adds a step to the attachments. Consecutive steps for the same attacker become one attachment. */
function appendStep(attachments: DonAttachment[], step: DonAttachment): void {
  const last = attachments.at(-1)
  if (last?.attackerUid !== step.attackerUid) {
    attachments.push(step)
    return
  }
  attachments[attachments.length - 1] = {
    ...step,
    donToAttach: last.donToAttach + step.donToAttach,
    currentPower: last.currentPower,
    expectedValue: last.expectedValue + step.expectedValue,
  }
}
