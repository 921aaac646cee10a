import { enqueueEffectPrompt, handleEffectPromptAction } from './queue'
import { closeResolution, openResolution } from './resolution'

export const EFFECT_COMMANDS = {
  enqueueEffectPrompt,
  handleEffectPromptAction,
  openResolution,
  closeResolution,
}
