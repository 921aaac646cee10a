import { type AiAttackDecision, chooseAiAction } from './attack-choice'
import { type AiDonAllocation, type AiDonInput, chooseDonAttachment } from './don-allocation'
import { chooseAttackHard } from './hard/attack-choice'
import {
  AI_PROFILES,
  type AiProfileId,
  type AiProfileMeta,
  DEFAULT_AI_PROFILE,
  isAiProfileId,
} from './profile-table'
import type { AiDecisionInput } from './views'

/**
 * The decision functions of a level. The last four are unused and return `null`: to defend, the board calls
 * `chooseDefense` or `chooseDefenseHard` instead.
 */
export type AiProfile = {
  id: AiProfileId
  meta: AiProfileMeta
  chooseAttack: (input: AiDecisionInput) => AiAttackDecision
  chooseDonAllocation: (input: AiDonInput) => AiDonAllocation
  chooseBlock: () => null
  chooseCounter: () => null
  chooseTarget: () => null
  chooseTriggerDecision: () => null
}

const noAnswer = () => null

/** Creates the profile of a level. Easy plays exactly like Normal. */
export function buildProfile(id: AiProfileId): AiProfile {
  return {
    id,
    meta: AI_PROFILES[id],
    chooseAttack: id === 'hard' ? chooseAttackHard : chooseAiAction,
    chooseDonAllocation: chooseDonAttachment,
    chooseBlock: noAnswer,
    chooseCounter: noAnswer,
    chooseTarget: noAnswer,
    chooseTriggerDecision: noAnswer,
  }
}

const PROFILE_CACHE: Partial<Record<AiProfileId, AiProfile>> = {}

/** Returns the profile of a level, or the Normal one if `id` is not a level. */
export function getAiProfile(id?: string | null): AiProfile {
  const key = isAiProfileId(id) ? id : DEFAULT_AI_PROFILE
  PROFILE_CACHE[key] ??= buildProfile(key)
  return PROFILE_CACHE[key]
}
