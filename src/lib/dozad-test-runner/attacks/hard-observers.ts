// Asks the Hard opponent how it would attack, and the counter planner how it would defend. Their decisions are
// only recorded, so they can't change a game.
import { chooseAttackHard } from '@/lib/dozad-ai/hard/attack-choice'
import { observeDefenseHardM5 } from '@/lib/dozad-ai/hard/counter-telemetry'
import type { SimCard, SimSide } from '@/lib/dozad-ai/sim-side'
import type { AiCardView, AiDecisionInput } from '@/lib/dozad-ai/views'
import { otherSide } from '@/lib/dozad-rules'
import type { Game } from '../game'
import type { SimAttackEval } from './records'
import type { AttackPhase } from './search'
import type { Attack } from './variants'

export function simToAiCardView(card: SimCard): AiCardView {
  const { uid, name, rested, playedThisTurn, power, code, type, color, effect, counter, cost } = card
  const meta = { cardCode: code, type, color, effect, counter, cost }
  return { uid, name, rested, playedThisTurn, basePower: power, attachedDon: 0, meta }
}

export function buildHardAiViews(
  me: SimSide,
  op: SimSide,
  turn: number,
): Pick<AiDecisionInput, 'self' | 'opponent'> {
  const openView = (side: SimSide) => ({
    leader: side.leader && simToAiCardView(side.leader),
    characters: side.characters.map(simToAiCardView),
    lifeCount: side.life.length,
    donActiveCount: side.activeDon,
  })
  return {
    self: { ...openView(me), hand: me.hand.map(simToAiCardView), turn },
    opponent: { ...openView(op), handSize: op.hand.length },
  }
}

export type HardObservations = Pick<SimAttackEval, 'hardLethal' | 'hardThreat' | 'hardCounter'>

/** Records how the Hard opponent would attack. Call this before resting the attacker. */
export function observeAttack({ game, side, me, op }: AttackPhase): HardObservations {
  if (game.options.hardObserve?.[side] !== true) return {}
  return watch(game, () => {
    const { hardLethal, hardThreat } = chooseAttackHard({
      ...buildHardAiViews(me, op, game.round),
      style: 'balanced',
    })
    return { hardLethal, hardThreat }
  })
}

export function isDefenseObserved({ game, side }: AttackPhase): boolean {
  return game.options.hardCounter?.[otherSide(side)] === true
}

/**
 * Records how the counter planner would defend. Call this after removing the attacker from `phase.attackers`
 * and before applying the hit.
 */
export function observeDefense(phase: AttackPhase, attack: Attack): HardObservations {
  if (!isDefenseObserved(phase)) return {}
  const lifeCount = phase.op.life.length
  return watch(phase.game, () => ({
    hardCounter: observeDefenseHardM5({
      defenderHand: phase.op.hand,
      attack: {
        attackerPower: attack.power,
        targetPower: attack.target.power,
        targetIsLeader: attack.targetKind === 'leader',
        attackerIsDoubleAttack: /\bDouble Attack\b/i.test(attack.attacker.effect),
        futureLethalRisk: lifeCount === 0 ? 1 : Math.min(1, phase.attackers.length / lifeCount),
      },
      self: { lifeCount },
    }).telemetry,
  }))
}

/** Runs an observer. If it throws, only its record is lost, and the game continues. */
function watch(game: Game, observe: () => HardObservations): HardObservations {
  try {
    return observe()
  } catch (error) {
    game.chance.warn('[AI Runner] Hard observation failed', error)
    return {}
  }
}
