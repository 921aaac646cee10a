export const HARD_AI_VERSION = 'hard-v4.1-attack-value+lethal-aggression'

// Minimum threat score at which a Character is worth attacking, depending on which side is ahead
export const THREAT_BASELINE_AHEAD = 11
export const THREAT_BASELINE_EVEN = 8
export const THREAT_BASELINE_BEHIND = 5
/** The highest baseline while the other side threatens lethal. */
export const THREAT_BASELINE_DEFENSIVE_FLOOR = 5
/** Raises the baseline while the other side has 3 Life or fewer, unless it threatens lethal. */
export const LOW_LIFE_PRESSURE_BUMP = 3
/** A Character without [Blocker] is of low value if its threat score is below this. */
export const LOW_VALUE_THRESHOLD = 4

// Attack values from `HIGH_VALUE_THRESHOLD` up are "high", those from `LOW_VALUE_THRESHOLD_AV` down are "low"
export const HIGH_VALUE_THRESHOLD = 20
export const LOW_VALUE_THRESHOLD_AV = 0
/** How much higher an attack value must be to replace the provisional pick. */
export const ATTACK_VALUE_OVERRIDE_MARGIN = 4
