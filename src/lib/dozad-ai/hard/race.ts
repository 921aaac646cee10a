import {
  LOW_LIFE_PRESSURE_BUMP,
  THREAT_BASELINE_AHEAD,
  THREAT_BASELINE_BEHIND,
  THREAT_BASELINE_DEFENSIVE_FLOOR,
  THREAT_BASELINE_EVEN,
} from './tuning'

/** Which side is closer to winning, seen from the side that decides. */
export type RaceState = 'ahead' | 'even' | 'behind'

export function classifyRaceState(self: { lifeCount: number }, opponent: { lifeCount: number }): RaceState {
  const lead = self.lifeCount - opponent.lifeCount
  if (opponent.lifeCount <= 1 || lead >= 2) return 'ahead'
  if (lead <= -2) return 'behind'
  return opponent.lifeCount <= 2 && lead >= 0 ? 'ahead' : 'even'
}

const BASELINES: Record<RaceState, number> = {
  ahead: THREAT_BASELINE_AHEAD,
  even: THREAT_BASELINE_EVEN,
  behind: THREAT_BASELINE_BEHIND,
}

/** Returns the threat score from which a Character is worth an attack. */
export function resolveThreatBaseline(race: RaceState, isDefensive: boolean, opponentLife: number): number {
  if (isDefensive) return Math.min(BASELINES[race], THREAT_BASELINE_DEFENSIVE_FLOOR)
  return BASELINES[race] + (opponentLife <= 3 ? LOW_LIFE_PRESSURE_BUMP : 0)
}

/** Fatal: the hit takes the last Life card. Dangerous: it leaves one at most. */
export function gradeHit(
  targetIsLeader: boolean,
  lifeAfter: number,
): { isFatal: boolean; isDangerous: boolean } {
  return { isFatal: targetIsLeader && lifeAfter <= 0, isDangerous: targetIsLeader && lifeAfter <= 1 }
}
