export const HARD_AI_VERSION = 'hard-v4.1-attack-value+lethal-aggression'

// The threat score that makes a Character worth an attack, by the state of the race
export const THREAT_BASELINE_AHEAD = 11
export const THREAT_BASELINE_EVEN = 8
export const THREAT_BASELINE_BEHIND = 5
/** The highest baseline while the other side threatens lethal. */
export const THREAT_BASELINE_DEFENSIVE_FLOOR = 5
/** Raises the baseline while the other side has 3 Life or fewer. */
export const LOW_LIFE_PRESSURE_BUMP = 3
/** A Character without Blocker whose threat score is below this is of low value. */
export const LOW_VALUE_THRESHOLD = 4

// The bounds of a "high" and a "low" attack value, both inclusive
export const HIGH_VALUE_THRESHOLD = 20
export const LOW_VALUE_THRESHOLD_AV = 0
/** The lead in attack value with which a pair displaces the provisional pick. */
export const ATTACK_VALUE_OVERRIDE_MARGIN = 4
