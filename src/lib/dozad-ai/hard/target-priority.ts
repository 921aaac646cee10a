/*
 * Chooses one attack from a list of rated pairs of attacker and target, and explains the choice.
 * Race, defence and threat scores are first condensed into a stance. `prioritize` then tries
 * threat removal, Leader pressure and the first pair, in that order, and a pair with a clearly
 * higher attack value may replace the result. The list must come sorted by Normal score, best
 * first, because its first entry is taken as the Normal pick.
 */
import { highest } from '../score-sheet'
import type { AiDecisionInput } from '../views'
import type { HardDecisionType, HardThreatTelemetry, RatedPair } from './attack-telemetry'
import type { BoardThreatReport, ThreatEntry } from './board-threats'
import { classifyRaceState, type RaceState, resolveThreatBaseline } from './race'
import { ATTACK_VALUE_OVERRIDE_MARGIN, LOW_VALUE_THRESHOLD } from './tuning'

/** The situation that decides whether to attack the Leader or a Character. */
export type Stance = {
  race: RaceState
  isDefensive: boolean
  baseline: number
  opponentLife: number
  threats: ThreatEntry[]
  topThreat: number
}

/**
 * Settles the situation once, so that the later steps compare threats with the same baseline. If
 * the report has no highest threat, `topThreat` is 0.
 */
export function takeStance({ self, opponent }: AiDecisionInput, report: BoardThreatReport): Stance {
  const race = classifyRaceState(self, opponent)
  const isDefensive = report.opponentCanThreatenLethalNextTurn
  return {
    race,
    isDefensive,
    baseline: resolveThreatBaseline(race, isDefensive, opponent.lifeCount),
    opponentLife: opponent.lifeCount,
    threats: report.threats,
    topThreat: report.highest?.threatScore ?? 0,
  }
}

const RACE_POINTS: Record<RaceState, { pressure: number; removal: number }> = {
  ahead: { pressure: 10, removal: -3 },
  even: { pressure: 0, removal: 0 },
  behind: { pressure: -5, removal: 3 },
}

/**
 * The two scores here only describe the stance; `prioritize` doesn't read them. When ahead, not
 * defensive and facing 2 Life, Leader pressure is 8 * 5 + 10 = 50. The floor of 0 covers the Life
 * part alone, so the whole score can be negative.
 */
export function stampStance(stance: Stance): Partial<HardThreatTelemetry> {
  const { race, isDefensive, opponentLife, topThreat } = stance
  return {
    threatEvaluationPerformed: true,
    highestThreatScore: topThreat,
    opponentCanThreatenLethalNextTurn: isDefensive,
    raceStateClassification: race,
    appliedThreatBaseline: stance.baseline,
    leaderPressureScore:
      Math.max(0, 10 - opponentLife) * 5 + RACE_POINTS[race].pressure - (isDefensive ? 10 : 0),
    threatRemovalScore: topThreat + RACE_POINTS[race].removal + (isDefensive ? 5 : 0),
  }
}

type Choice = {
  pick: RatedPair
  type: HardDecisionType
  reason: string
  flags?: Partial<HardThreatTelemetry>
}

export const attacksLeader = ({ pair }: RatedPair) => pair.targetKind === 'leader'

/**
 * Picks an attack that removes a threat, else one on the Leader, else the Normal opponent's pick, unless
 * another attack is clearly worth more. `pairs` must not be empty.
 */
export function prioritize(
  pairs: RatedPair[],
  stance: Stance,
): { pick: RatedPair; telemetry: Partial<HardThreatTelemetry> } {
  // Also the yardstick for the redirect flags: a choice counts as redirected if this pick aimed at
  // the other kind of target.
  const normalPick = pairs[0]!
  const provisional = removeThreat(pairs, stance) ?? pressLeader(pairs, stance) ?? keep(normalPick, stance)
  const { pick, type, reason, flags } = overrideByValue(pairs, provisional) ?? provisional
  // An override may pick a Character that has no threat entry; the spread below then adds no
  // threat fields.
  const threat = type === 'threat_removal' ? threatOf(pick, stance) : undefined
  return {
    pick,
    telemetry: {
      ...flags,
      ...(threat && {
        selectedThreatTarget: { uid: threat.uid, name: threat.name },
        redirectedToThreat: attacksLeader(normalPick),
        attackedCharacterReason: reason,
      }),
      ...(type === 'leader_pressure' && { attackedLeaderReason: reason }),
      lowValueCandidateCount: countLowValue(stance),
      decisionType: type,
      reason,
      targetPriorityReason: reason,
    },
  }
}

function threatOf({ pair }: RatedPair, { threats }: Stance): ThreatEntry | undefined {
  return threats.find(({ uid }) => uid === pair.targetUid)
}

/**
 * A target without a threat entry doesn't qualify, whatever the baseline. A score equal to the
 * baseline does.
 */
function isWorthRemoving(rated: RatedPair, stance: Stance): boolean {
  const threat = threatOf(rated, stance)
  return threat !== undefined && threat.threatScore >= stance.baseline
}

function countLowValue({ threats }: Stance): number {
  return threats.filter((threat) => !threat.hasBlocker && threat.threatScore < LOW_VALUE_THRESHOLD).length
}

/**
 * Asks for more than `isWorthRemoving`: the attacker must also reach the target's power, and equal
 * power is enough. A strong threat that is out of reach is passed over here and left to
 * `pressLeader` and `keep`.
 */
function removeThreat(pairs: RatedPair[], stance: Stance): Choice | undefined {
  const removals = pairs.filter(
    (rated) => isWorthRemoving(rated, stance) && rated.pair.attackerPower >= rated.pair.targetEffectivePower,
  )
  // The pairs are sorted by their Normal score, which therefore decides between equal threats
  const pick = highest(removals, (rated) => threatOf(rated, stance)!.threatScore)
  if (!pick) return undefined
  const { name, threatScore, reasons } = threatOf(pick, stance)!
  const situation = `race=${stance.race}${stance.isDefensive ? '; defensive' : ''}`
  return {
    pick,
    type: 'threat_removal',
    reason: `remove ${name} (threat=${threatScore} ≥ baseline ${stance.baseline}; ${situation}: ${reasons.join(', ')})`,
  }
}

function pressLeader(pairs: RatedPair[], stance: Stance): Choice | undefined {
  const normalPick = pairs[0]!
  const pick = pairs.find(attacksLeader)
  // `prioritize` gets here only if no attack can remove a qualifying threat. If the Normal pick
  // aims at such a threat all the same, the Leader isn't pressed and `keep` retains that pick.
  if (!pick || isWorthRemoving(normalPick, stance)) return undefined
  const lowValue = countLowValue(stance)
  const ignored = lowValue > 0 ? `; ignored ${lowValue} low-value target${lowValue > 1 ? 's' : ''}` : ''
  const redirectedToLeader = !attacksLeader(normalPick)
  return {
    pick,
    type: 'leader_pressure',
    reason: `pressure leader (race=${stance.race}, opp life=${stance.opponentLife}, top-threat=${stance.topThreat} < baseline ${stance.baseline}${ignored})`,
    flags: { redirectedToLeader, lowValueIgnored: redirectedToLeader || lowValue > 0 },
  }
}

function keep(pick: RatedPair, { race, baseline }: Stance): Choice {
  return {
    pick,
    type: 'normal_fallback',
    reason: `Normal AI pick retained (race=${race}, baseline=${baseline}, no leader attack or qualifying threat available)`,
  }
}

/**
 * Measures against the provisional pick, not the Normal one. With a margin of 4, a value of 14
 * replaces 10, but 13 doesn't. Because the margin is above 0, a pick can't replace itself.
 */
function overrideByValue(pairs: RatedPair[], provisional: Choice): Choice | undefined {
  const pick = highest(pairs, ({ value }) => value.total)!
  const toBeat = provisional.pick.value.total
  if (pick.value.total - toBeat < ATTACK_VALUE_OVERRIDE_MARGIN) return undefined
  // The type follows from the target alone, so a Character below the baseline is also reported as
  // threat removal.
  return {
    pick,
    type: attacksLeader(pick) ? 'leader_pressure' : 'threat_removal',
    reason: `attack-value override (av=${pick.value.total} > ${toBeat}+${ATTACK_VALUE_OVERRIDE_MARGIN}): ${pick.value.reasons.slice(0, 3).join(', ')}`,
    flags: {
      ...provisional.flags,
      attackValueOverride: 1,
      ...(attacksLeader(pick) && { redirectedToLeader: !attacksLeader(pairs[0]!) }),
    },
  }
}
