/*
 * Scores every possible target for one attacker and returns the best with a readable reason. It
 * starts from the base attack score and adds terms for connecting, drained counters, a threatened
 * win and missing power. Scores of the same attacker at different power can be subtracted to value
 * extra DON!!, as `chooseDonAttachment` does.
 */
import type { BattleZone } from '@/lib/simulator/engine/board'
import { peekCounter } from '@/lib/simulator/engine/combat-windows'
import { scoreAttack } from './attack-scores'
import { listTargets } from './attackers'
import { addTerms, highest } from './score-sheet'
import type { SimCard, SimSide } from './sim-side'
import type { AiStyle } from './views'

export type BestTargetPick = {
  score: number
  target: SimCard | null
  targetKind: BattleZone
  targetName: string
  targetPower: number
  reason: string
}

/**
 * Negative infinity ranks below a real target. Subtracting two such scores would give NaN, so
 * `chooseDonAttachment` builds its curves only if there is an opposing Leader.
 */
const NO_TARGET: BestTargetPick = {
  score: Number.NEGATIVE_INFINITY,
  target: null,
  targetKind: 'leader',
  targetName: '—',
  targetPower: 0,
  reason: 'no connectable target',
}

/**
 * Picks the best target for a single attacker. Unlike `chooseAiAction`, it ignores the threat assessment and
 * the lethal check.
 */
export function bestTargetScore(
  attacker: SimCard,
  op: SimSide,
  counterPool: readonly number[],
  style?: AiStyle,
): BestTargetPick {
  const picks = listTargets(op).map(({ kind, name, card }): BestTargetPick => {
    const isLeaderTarget = kind === 'leader'
    const { wouldConnect, powerSpent } = peekCounter(counterPool, attacker.power, card.power)
    const threatensLethal = isLeaderTarget && wouldConnect && op.life.length <= 1
    const gap = attacker.power - card.power
    // Rounding down makes a partial shortfall count in full: a gap of -1500 gives -2, so the term
    // is -4 against a Leader and -6 - 20 = -26 against a Character.
    const thousands = Math.floor(gap / 1000)
    const { total } = addTerms(
      [
        ['pressure', Math.round(powerSpent / 500)],
        ['connect', 8, wouldConnect],
        ['threatens lethal', 50, threatensLethal],
        ['under-power vs character', Math.max(-50, 3 * thousands) - 20, gap < 0 && !isLeaderTarget],
        ['under-power vs leader', Math.max(-25, 2 * thousands), gap < 0 && isLeaderTarget],
        ['style: aggro', 10, style === 'aggressive' && isLeaderTarget],
        ['style: defensive', 12, style === 'defensive' && !isLeaderTarget],
      ],
      scoreAttack(attacker, card, { isLeaderTarget, op }),
    )
    // 'KO trade' looks at power alone, so it can appear even when counters would stop the attack.
    const tags = [
      wouldConnect && 'forces counter',
      powerSpent > 0 && `drains ${powerSpent} counter`,
      !isLeaderTarget && gap >= 0 && 'KO trade',
      threatensLethal && 'threatens lethal',
    ]
    return {
      score: total,
      target: card,
      targetKind: kind,
      targetName: name,
      targetPower: card.power,
      reason: tags.filter(Boolean).join(', ') || `score ${total}`,
    }
  })
  return highest(picks, (pick) => pick.score) ?? NO_TARGET
}
