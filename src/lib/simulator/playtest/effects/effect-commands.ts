import { enqueueEffectPrompt, handleEffectPromptAction } from './queue'
import { closeResolution, finishResolution, openResolution, resolveStep } from './resolution'

export const EFFECT_COMMANDS = {
  enqueueEffectPrompt,
  handleEffectPromptAction,
  openResolution,
  resolveStep,
  finishResolution,
  closeResolution,
}
