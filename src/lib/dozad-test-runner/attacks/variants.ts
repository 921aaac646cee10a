/*
 * Turns the search's pick into the attack that is declared, according to the profile of the
 * attacking side. Without a special profile, the pick keeps its target and may gain DON!! if a
 * weighing of gains against cost favours it. The board isn't changed here: the caller rests the
 * attacker and pays the DON!!.
 */
import { highest } from '@/lib/dozad-ai/score-sheet'
import { fightersOf, type SimCard } from '@/lib/dozad-ai/sim-side'
import { POWER_PER_DON } from '@/lib/dozad-keywords'
import type { BattleZone } from '@/lib/simulator/engine/board'
import { randomIndex } from '@/lib/simulator/engine/chance'
import { peekCounter } from '@/lib/simulator/engine/combat-windows'
import { type AttackPhase, type AttackPick, powerWith } from './search'

/** A declared attack. Its power includes the attached DON!!. */
export type Attack = {
  attacker: SimCard
  don: number
  power: number
  target: SimCard
  targetKind: BattleZone
}

/** Lets the side's variant change the DON!! and the target that the search picked. */
export function applyVariant(
  { game, side, me, op, counterPool }: AttackPhase,
  { attacker, don, best }: AttackPick,
): Attack {
  // Derives the power and the target's kind from the arguments, so they can't disagree with the
  // DON!! and the target.
  const declare = (attached: number, target = best.target): Attack => ({
    attacker,
    don: attached,
    power: powerWith(attacker, attached),
    target,
    targetKind: target === op.leader ? 'leader' : 'character',
  })
  switch (game.options.aiProfiles?.[side]) {
    case 'aggressive_don':
      // Leaves no DON!! for the attackers that follow.
      return declare(me.activeDon)
    case 'random_target': {
      // Narrower than the search, which also considers active Characters. If nothing qualifies,
      // the search's pick stands.
      const targets = fightersOf(op).filter((card) => card === op.leader || card.rested)
      return targets.length > 0 ? declare(0, targets[randomIndex(targets.length, game.chance)]) : declare(don)
    }
    default:
      return declare(
        don + chooseTopUp(counterPool, powerWith(attacker, don), best.target.power, me.activeDon - don),
      )
  }
}

const POWER_THRESHOLDS = [6000, 7000, 8000, 9000, 10000]

/**
 * Returns how many spare DON!! are worth adding: to connect, to make the defender spend more counters, or to
 * pass a power threshold.
 */
export function chooseTopUp(
  pool: readonly number[],
  power: number,
  targetPower: number,
  spareDon: number,
): number {
  // Only peeks at the pool, so each amount is judged against the same counters.
  const outlook = (extra: number) => {
    const raised = power + POWER_PER_DON * extra
    const { wouldConnect, cardsSpent } = peekCounter(pool, raised, targetPower)
    const thresholds = POWER_THRESHOLDS.filter((threshold) => raised >= threshold).length
    return { wouldConnect, counters: cardsSpent.length, thresholds }
  }
  const base = outlook(0)
  // A DON!! that merely passes one threshold yields 90 - 120 = -30. Going from 5000 to 8000 to
  // break through counters of 2000 and 1000 yields 1400 + 270 - 360 = 1310, and a fourth DON!!
  // lowers that to 1280.
  const netGain = (extra: number) => {
    const { wouldConnect, counters, thresholds } = outlook(extra)
    const breakthrough = wouldConnect && !base.wouldConnect ? 1400 : 0
    return (
      breakthrough +
      220 * Math.max(0, counters - base.counters) +
      90 * (thresholds - base.thresholds) -
      120 * extra
    )
  }
  // Includes 0, whose gain is exactly 0, so a top-up at a loss is never chosen.
  const extras = Array.from({ length: spareDon + 1 }, (_, extra) => extra)
  return highest(extras, netGain)!
}
