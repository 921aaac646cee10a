import {
  LOW_LIFE_PRESSURE_BUMP,
  THREAT_BASELINE_AHEAD,
  THREAT_BASELINE_BEHIND,
  THREAT_BASELINE_DEFENSIVE_FLOOR,
  THREAT_BASELINE_EVEN,
} from './tuning'

/** Whether the deciding side is closer to winning than the other. */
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

/** Returns the minimum threat score at which a Character is worth attacking. */
export function resolveThreatBaseline(race: RaceState, isDefensive: boolean, opponentLife: number): number {
  if (isDefensive) return Math.min(BASELINES[race], THREAT_BASELINE_DEFENSIVE_FLOOR)
  return BASELINES[race] + (opponentLife <= 3 ? LOW_LIFE_PRESSURE_BUMP : 0)
}

/** Grades a hit on the Leader: fatal if it leaves no Life card, dangerous if it leaves at most one. */
export function gradeHit(
  targetIsLeader: boolean,
  lifeAfter: number,
): { isFatal: boolean; isDangerous: boolean } {
  return { isFatal: targetIsLeader && lifeAfter <= 0, isDangerous: targetIsLeader && lifeAfter <= 1 }
}
