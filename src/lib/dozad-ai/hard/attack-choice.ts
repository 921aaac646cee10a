/*
 * Refines the Normal opponent's attack choice. The Normal ranking supplies the candidates, the
 * lethal check and the board report are computed from the same two sides, and each candidate is
 * then rated. A candidate that attacks the Leader with an attacker from the lethal sequence ends
 * the search at once; otherwise a stance is taken and the rated pairs are prioritised under it.
 * Both routes move the pick to the front of the ranking and fill the lethal and threat telemetry
 * beside it.
 */
import { type AiAttackCandidate, type AiAttackDecision, chooseAiAction } from '../attack-choice'
import { isBlocker } from '../card-readers'
import { type AiDecisionInput, type AiOpponentView, activeBlockers } from '../views'
import {
  emptyThreatTelemetry,
  type HardLethalTelemetry,
  type HardThreatTelemetry,
  lethalTelemetry,
  type RatedPair,
  stampAttackValue,
} from './attack-telemetry'
import { scoreAttackValue } from './attack-value'
import { classifyOpponentBlocker } from './blocker-class'
import { evaluateBoardThreats, type ThreatEntry } from './board-threats'
import { evaluateHardLethal } from './lethal'
import { attacksLeader, prioritize, stampStance, takeStance } from './target-priority'
import { HARD_AI_VERSION } from './tuning'

export type HardAttackDecision = AiAttackDecision & {
  hardLethal: HardLethalTelemetry
  hardThreat: HardThreatTelemetry
}

/**
 * Picks one of the attacks that the Normal opponent ranked. An attack that belongs to a lethal line comes
 * first; otherwise, target priority decides.
 */
export function chooseAttackHard(input: AiDecisionInput): HardAttackDecision {
  const { self, opponent } = input
  const normal = chooseAiAction(input)
  const check = evaluateHardLethal(self, opponent)
  const report = evaluateBoardThreats(self, opponent)
  // The lethal check has to run before the rating, because its result feeds the class of each
  // opposing blocker and so the value of attacking it.
  const pairs = ratePairs(normal.ranked, opponent, report.threats, check.lethalAvailable)

  // The pairs keep Normal's order, so if several attackers belong to the sequence, the one that
  // Normal ranked highest is taken, not the first in the sequence.
  const attempt = pairs.find(
    (rated) => attacksLeader(rated) && check.recommendedAttackSequence.includes(rated.pair.attackerUid),
  )
  // Built even without an attempt, so that an available but missed lethal is recorded on the later
  // returns too.
  const hardLethal = lethalTelemetry(check, attempt?.pair, opponent.lifeCount)
  if (attempt) {
    return {
      ...putFirst(normal, attempt.pair),
      lethalDetected: true,
      lethalReason: check.reason,
      hardLethal,
      hardThreat: {
        ...emptyThreatTelemetry(),
        ...stampAttackValue(attempt),
        decisionType: 'lethal_attempt',
        reason: check.reason,
        targetPriorityReason: 'lethal sequence available',
      },
    }
  }

  const stance = takeStance(input, report)
  // Later spreads win: the stance overwrites the empty defaults, and below the pick's own fields
  // overwrite both.
  const evaluated = { ...emptyThreatTelemetry(), ...stampStance(stance) }
  if (pairs.length === 0) {
    return { ...normal, hardLethal, hardThreat: { ...evaluated, reason: 'no legal attack from Normal AI' } }
  }
  const { pick, telemetry } = prioritize(pairs, stance)
  return {
    ...putFirst(normal, pick.pair),
    hardLethal,
    hardThreat: { ...evaluated, ...telemetry, ...stampAttackValue(pick) },
  }
}

function ratePairs(
  ranked: AiAttackCandidate[],
  opponent: AiOpponentView,
  threats: ThreatEntry[],
  weCanLethal: boolean,
): RatedPair[] {
  const active = activeBlockers(opponent.characters)
  const threatsByUid = new Map(threats.map((threat) => [threat.uid, threat]))
  const classesByUid = new Map(
    opponent.characters
      .filter((card) => isBlocker(card.meta))
      .map((card) => {
        // A card doesn't count itself: with two active blockers, each of them sees one other.
        const oppOtherBlockerCount = active.filter((other) => other !== card).length
        const context = { oppLife: opponent.lifeCount, oppOtherBlockerCount, weCanLethal }
        return [card.uid, classifyOpponentBlocker(card, context).klass]
      }),
  )
  return ranked.map((pair) => ({
    pair,
    value: scoreAttackValue(pair, opponent, threatsByUid, active.length, classesByUid),
    blockerClass: classesByUid.get(pair.targetUid),
  }))
}

/**
 * The chosen pair is removed from its old place by object identity, so it must be the very object
 * from the ranking; a copy would leave the attack listed twice.
 */
function putFirst(normal: AiAttackDecision, chosen: AiAttackCandidate): AiAttackDecision {
  return {
    ...normal,
    chosen,
    ranked: [chosen, ...normal.ranked.filter((pair) => pair !== chosen)],
    engine: `${normal.engine}+${HARD_AI_VERSION}`,
  }
}
