/*
 * Rates one attack in points, as a sum of named terms. The base score values the target by Life,
 * cost and power alone; the full evaluation starts from that breakdown and adds what the predicted
 * counters, the lethal check, the threat assessment, the DON!! spent and the style change. The
 * counter prediction has to come first, because the terms for connecting, drained cards and later
 * attackers read its result. Nothing here chooses between attacks or keeps state between calls.
 */
import { peekCounter } from '@/lib/simulator/engine/combat-windows'
import { estimateLethalSetup, type LethalCheck } from './lethal'
import { addTerms, firstOf, type ScoreBreakdown } from './score-sheet'
import type { SimCard, SimSide } from './sim-side'
import type { ThreatAssessment } from './threat'
import type { AiStyle } from './views'

const thousands = (power: number) => Math.round(power / 1000)

/** Scores an attack without considering which counters the defender has. */
export function scoreAttack(
  attacker: SimCard,
  target: SimCard,
  { isLeaderTarget, op }: { isLeaderTarget: boolean; op: SimSide },
): ScoreBreakdown {
  const gap = attacker.power - target.power
  // A hit on a Leader is worth more the less Life is left. The counter tax starts above equal
  // power: a gap of 1000 adds 2, and a gap of 4000 gives the full 8.
  if (isLeaderTarget) {
    const life = op.life.length
    return addTerms([
      firstOf(
        ['lethal hit', 60, life === 0],
        ['life pressure', 25, life === 1],
        ['life pressure', 14, life === 2],
        ['life pressure', 8],
      ),
      ['counter tax', Math.min(8, 2 * thousands(gap)), gap > 0],
    ])
  }
  // The target outpowers the attacker, so no KO points are given: the attack scores 3, or 7
  // against a Blocker.
  if (gap < 0) {
    return addTerms([
      ['forced rest', 3],
      ['blocker pressure', 4, target.hasBlocker],
    ])
  }
  const tier = thousands(target.power)
  // A 6000 attack on a 5000 Character of cost 3 scores 16 + 11 + 10 + 6 = 43, and 57 if it is a
  // Blocker.
  return addTerms([
    ['KO value', 10 + Math.min(12, 2 * target.cost)],
    ['threat removal', 6 + Math.min(12, tier)],
    ['blocker removal', 14, target.hasBlocker],
    ['future damage prevented', Math.min(20, 2 * tier)],
    ['counter tax', Math.min(10, 4 + 2 * thousands(gap))],
  ])
}

export type AttackEvalInput = {
  attacker: SimCard
  target: SimCard
  isLeaderTarget: boolean
  op: SimSide
  /** The defender's counter values, known or estimated, largest first. */
  counterPool: readonly number[]
  lethal: LethalCheck
  threat: ThreatAssessment
  remainingAttackers: readonly SimCard[]
  /** Index of the attacker in `remainingAttackers`. */
  attackerIdx: number
  /** DON!! spent on this attack; the attacker's power already includes them. */
  donAdd?: number
  style?: AiStyle
}

export type AttackEvaluation = ScoreBreakdown & {
  wouldConnect: boolean
  expectedLifeDamage: number
  /**
   * Power of the Character knocked out, not points; 0 for a Leader or a stopped attack.
   */
  expectedKOValue: number
  /** The counter power that the defender would spend. */
  pressureValue: number
  lethalSetupValue: number
  cardsSpent: number[]
}

export function evaluateAttackFull(input: AttackEvalInput): AttackEvaluation {
  const { attacker, target, isLeaderTarget, op, counterPool, lethal, threat, donAdd = 0, style } = input
  const { wouldConnect, cardsSpent, powerSpent } = peekCounter(counterPool, attacker.power, target.power)
  const hitsLeader = isLeaderTarget && wouldConnect
  const knocksOut = !isLeaderTarget && wouldConnect
  // Once a lethal line is found, attacking the Leader no longer loses points for preserving Life
  // or for passing over a key Character.
  const isLeaderWithoutLethal = isLeaderTarget && !lethal.lethalDetected
  // One point per 500 counter power. A single 2000 card gives 4 here and 4 more as a drained 2k;
  // values other than 1000 and 2000 have no drain term.
  const pressure = Math.round(powerSpent / 500)
  const drained1k = cardsSpent.filter((counter) => counter === 1000).length
  const drained2k = cardsSpent.filter((counter) => counter === 2000).length
  const setup = estimateLethalSetup(
    input.remainingAttackers,
    input.attackerIdx,
    counterPool,
    cardsSpent,
    op,
    hitsLeader,
  )

  const { total, breakdown } = addTerms(
    [
      ['lethal bonus', lethal.lethalBonus, isLeaderTarget && lethal.lethalDetected],
      ['pressure', pressure, pressure > 0],
      ['drain 1k', 2 * drained1k, drained1k > 0],
      ['drain 2k', 4 * drained2k, drained2k > 0],
      ['lethal setup', setup, setup > 0],
      ['connect', 8, wouldConnect],
      ['don cost', -2 * donAdd, donAdd > 0],
      ['threat: KO key target', keyTargetPoints(target), knocksOut && threat.preferKO],
      ['threat: preserve life', -10, isLeaderWithoutLethal && threat.preserveLife],
      [
        'threat: redirect from leader',
        -4,
        isLeaderWithoutLethal && threat.preferKO && op.characters.length > 0,
      ],
      ['style: aggro', 10, style === 'aggressive' && isLeaderTarget],
      ['style: defensive', 12, style === 'defensive' && !isLeaderTarget],
      ['style: trade', 6, style === 'balanced' && knocksOut],
    ],
    scoreAttack(attacker, target, input),
  )
  return {
    total,
    breakdown,
    wouldConnect,
    expectedLifeDamage: hitsLeader ? 1 : 0,
    expectedKOValue: knocksOut ? target.power : 0,
    pressureValue: powerSpent,
    lethalSetupValue: setup,
    cardsSpent,
  }
}

function keyTargetPoints(target: SimCard): number {
  // Tested before power, so a 7000 Blocker earns 10 and not 12.
  if (target.hasBlocker) return 10
  return target.power >= 6000 ? 12 : 6
}
