/*
 * Collects the commands of the prompt queue and of the effect resolution in one object, keyed by
 * name.
 */
import { enqueueEffectPrompt, handleEffectPromptAction, trashUsedTrigger } from './queue'
import { closeResolution, finishResolution, openResolution, resolveStep } from './resolution'

export const EFFECT_COMMANDS = {
  enqueueEffectPrompt,
  handleEffectPromptAction,
  trashUsedTrigger,
  openResolution,
  resolveStep,
  finishResolution,
  closeResolution,
}
