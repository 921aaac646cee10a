import type { EffectPrompt, EffectPromptOption } from '@/lib/dozad-prompts'
import type { BoardSide } from '@/lib/dozad-rules'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'
import type { Command } from '../commands/command'

/** What follows an answer, by the option's id. */
export type FollowUps = Partial<Record<EffectPromptOption['id'], Command>>

export type QueuedPrompt = EffectPrompt & { onAnswer?: FollowUps }

export type ResolutionRequest = {
  cardName: string
  /** In square brackets, as the panel's title shows it. */
  timing: string
  effectText: string
  steps: GuidedStep[]
  /** Runs once, however the panel closes. */
  onResolved?: Command
}

export type Resolution = { request: ResolutionRequest; side: BoardSide }

export type EffectState = {
  /** First in, first out. */
  effectPromptQueue: QueuedPrompt[]
  resolution: Resolution | null
}

export const NO_EFFECTS: EffectState = { effectPromptQueue: [], resolution: null }
