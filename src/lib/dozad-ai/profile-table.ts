// The difficulty levels without their decision code, so that a picker or a badge doesn't load the scorers.
import { HARD_AI_VERSION } from './hard/tuning'

/** The levels in the order in which they are offered. */
export const ORDER = ['easy', 'normal', 'hard'] as const

export type AiProfileId = (typeof ORDER)[number]

export type AiProfileMeta = { id: AiProfileId; label: string; description: string; version: string }

export const DEFAULT_AI_PROFILE: AiProfileId = 'normal'
export const LEGACY_AI_VERSION = 'Legacy'

export const AI_PROFILES: Record<AiProfileId, AiProfileMeta> = {
  easy: { id: 'easy', label: 'Easy', description: 'Beginner-level decision making.', version: 'v1' },
  normal: { id: 'normal', label: 'Normal', description: 'Current Holvane benchmark AI.', version: 'v1' },
  hard: {
    id: 'hard',
    label: 'Hard',
    description: 'Competitive simulation AI with basic lethal detection.',
    version: HARD_AI_VERSION,
  },
}

export function isAiProfileId(value: unknown): value is AiProfileId {
  return ORDER.some((id) => id === value)
}

/**
 * Returns the level and the version of a saved result. Results saved before levels existed count as Normal.
 */
export function resolveAiProfileMeta(
  id?: string | null,
  version?: string | null,
): { profile: AiProfileMeta; version: string; isLegacy: boolean } {
  return isAiProfileId(id)
    ? { profile: AI_PROFILES[id], version: version || AI_PROFILES[id].version, isLegacy: false }
    : { profile: AI_PROFILES[DEFAULT_AI_PROFILE], version: version || LEGACY_AI_VERSION, isLegacy: true }
}
