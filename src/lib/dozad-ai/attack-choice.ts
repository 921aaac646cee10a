/*
 * Scores each attacker against the targets it may attack, and chooses the pair with the highest
 * score. `chooseAiAction` first works out what holds for the whole board: the estimated counters,
 * the lethal check and the threat. It passes these to the evaluation of each pair, then
 * `toCandidate` adds the terms for being under power and `decide` sorts. No state is kept between
 * calls, so the next attack needs an input that reflects the last one.
 */
import { hasKeyword } from '@/lib/dozad-keywords'
import type { BattleZone } from '@/lib/simulator/engine/board'
import { type AttackEvaluation, evaluateAttackFull } from './attack-scores'
import { type Attacker, listAttackers, listTargets, type Target } from './attackers'
import { estimateCounterPool } from './hidden-hand'
import { detectLethal, type LethalCheck, notLethal } from './lethal'
import { addTerms, type Breakdown, reasonsOf, type Term } from './score-sheet'
import { scoreOpponentThreat } from './threat'
import { type AiDecisionInput, publicToSim, selfToSim } from './views'

export const ENGINE_VERSION = 'shared-v2-parity'

/** One attacker against one target; both powers include attached DON!!. */
export type AiAttackCandidate = {
  attackerUid: string
  attackerZone: BattleZone
  attackerName: string
  attackerPower: number
  targetKind: BattleZone
  targetUid: string
  targetName: string
  targetEffectivePower: number
  /** Life cards taken, or 1 for a K.O. */
  expectedDamage: number
  /**
   * About this attack alone, whereas `lethalDetected` in the decision comes from the check of all
   * attackers together.
   */
  isLethal: boolean
  score: number
  breakdown: Breakdown
  reasons: string[]
}

export type AiAttackDecision = {
  /**
   * `null` only if there are no candidates. There is no minimum score, so a poor attack is still
   * chosen if nothing ranks higher.
   */
  chosen: AiAttackCandidate | null
  /** Best first. */
  ranked: AiAttackCandidate[]
  lethalDetected: boolean
  lethalBonus: number
  lethalReason: string
  engine: string
}

/**
 * Chooses the next attack for the Easy and Normal opponents, and ranks the attacks for the Hard one. The
 * caller carries out the attack, then calls this again.
 */
export function chooseAiAction(input: AiDecisionInput): AiAttackDecision {
  const { self, opponent, style } = input
  const attackers = listAttackers(input)
  if (attackers.length === 0 || !opponent.leader)
    return decide([], notLethal('no attackers or no opponent leader'))

  const op = publicToSim(opponent)
  const remainingAttackers = attackers.map(({ card }) => card)
  // Only the size of the hand is used, so the counters are an estimate and not the opponent's real
  // cards.
  const counterPool = estimateCounterPool(opponent.handSize)
  const lethal = detectLethal(remainingAttackers, op, self.donActiveCount)
  const threat = scoreOpponentThreat({ me: selfToSim(self), op })

  // `attackerIdx` is also the attacker's place in `remainingAttackers`, which is mapped from the
  // same list. Sorting or filtering only one of them would break this.
  const candidates = attackers.flatMap((attacker, attackerIdx) =>
    listTargets(op)
      .filter((target) => target.kind === 'character' || !isLimitedToCharacters(attacker))
      .map((target) => {
        const evaluation = evaluateAttackFull({
          attacker: attacker.card,
          target: target.card,
          isLeaderTarget: target.kind === 'leader',
          op,
          counterPool,
          lethal,
          threat,
          remainingAttackers,
          attackerIdx,
          style,
        })
        return toCandidate(attacker, target, evaluation, {
          life: opponent.lifeCount,
          counters: counterPool.length,
        })
      }),
  )
  return decide(candidates, lethal)
}

function decide(candidates: AiAttackCandidate[], lethal: LethalCheck): AiAttackDecision {
  // Sorts a copy, and equal scores keep their order, so the attacker and target listed first win a
  // tie.
  const ranked = candidates.toSorted((a, b) => b.score - a.score)
  const { lethalDetected, lethalBonus, lethalReason } = lethal
  return {
    chosen: ranked[0] ?? null,
    ranked,
    lethalDetected,
    lethalBonus,
    lethalReason,
    engine: ENGINE_VERSION,
  }
}

/**
 * The limit holds only in the turn in which the card was played. Later, it may attack the leader
 * too.
 */
function isLimitedToCharacters({ card, view }: Attacker): boolean {
  return card.playedThisTurn && hasKeyword(view.meta, 'RushCharacter')
}

type Defender = { life: number; counters: number }

function toCandidate(
  attacker: Attacker,
  target: Target,
  evaluation: AttackEvaluation,
  defender: Defender,
): AiAttackCandidate {
  const isLeaderTarget = target.kind === 'leader'
  const damage = isLeaderTarget && hasKeyword(attacker.view.meta, 'DoubleAttack') ? 2 : 1
  // An attack that wouldn't connect counts as 0 damage, but it stays in the ranking.
  const expectedDamage = evaluation.wouldConnect ? damage : 0
  const shortfall = underPower(attacker.card.power - target.card.power, isLeaderTarget, defender)
  const { total, breakdown } = addTerms(shortfall.terms, evaluation)
  return {
    attackerUid: attacker.card.uid,
    attackerZone: attacker.zone,
    attackerName: attacker.card.name,
    attackerPower: attacker.card.power,
    targetKind: target.kind,
    targetUid: target.card.uid,
    targetName: target.name,
    targetEffectivePower: target.card.power,
    expectedDamage,
    isLethal: isLeaderTarget && expectedDamage >= defender.life,
    score: total,
    breakdown,
    reasons: [...reasonsOf(evaluation.breakdown), ...shortfall.reasons],
  }
}

/** Returns the score terms for attacking a stronger target, and one reason that sums them up. */
function underPower(
  gap: number,
  isLeaderTarget: boolean,
  defender: Defender,
): { terms: Term[]; reasons: string[] } {
  // Equal power is enough for the attacker, so a gap of 0 costs nothing.
  if (gap >= 0) return { terms: [], reasons: [] }
  // The gap is negative here, so `floor` rounds it up in size: -1500 gives -2. Against a
  // character, this makes -50 - 6 = -56, and the score never falls below -80.
  const thousands = Math.floor(gap / 1000)
  if (!isLeaderTarget) {
    return {
      terms: [['under_power_char', -50 + Math.max(-30, 3 * thousands)]],
      reasons: [`under-power vs character (Δ=${gap})`],
    }
  }
  // The penalty is much milder than against a character: a gap of -2000 costs 4, and no gap costs
  // more than 25. The two bonuses depend on the defender having at most one life, or at most two
  // estimated counters.
  return {
    terms: [
      ['under_power_leader', Math.max(-25, 2 * thousands)],
      ['lethal_pressure', 30, defender.life <= 1],
      ['thin_counter_pool', 10, defender.counters <= 2],
    ],
    reasons: [`under-power vs leader (Δ=${gap}) — forces counter / pressures lethal`],
  }
}
