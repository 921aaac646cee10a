import type { EffectPrompt } from '@/lib/dozad-prompts'
import type { BoardSide } from '@/lib/dozad-rules'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'
import type { Command } from '../commands/command'
import type { EffectTargetView } from './host'

export type QueuedPrompt = EffectPrompt & { uid: string }

export type ResolutionRequest = {
  /** The card whose effect is being resolved. */
  cardUid?: string
  cardName: string
  /** The timing's tag in square brackets, for the panel's title. */
  timing: string
  effectText: string
  steps: GuidedStep[]
  /** Runs once, however the panel closes. */
  onResolved?: Command
}

export type StepOutcome = 'executed' | 'skipped' | 'condition_failed' | 'no_valid_targets' | 'manual_required'

export type StepProgress = {
  /** The top cards of the deck that the step shows, read once when it begins. */
  lookedAt: EffectTargetView[]
  /** Number of answers that changed something and left the step open. */
  picksMade: number
  /** Whether the last answer changed nothing. */
  wasRefused: boolean
}

export type Resolution = {
  id: string
  request: ResolutionRequest
  side: BoardSide
  /** One outcome for each step that has ended, so the length is the index of the current step. */
  outcomes: StepOutcome[]
  progress: StepProgress
}

export type EffectState = {
  /** The prompts are shown in this order. */
  effectPromptQueue: QueuedPrompt[]
  resolution: Resolution | null
}

export const NO_EFFECTS: EffectState = { effectPromptQueue: [], resolution: null }
