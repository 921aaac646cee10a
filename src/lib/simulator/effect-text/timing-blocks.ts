import type { ConditionContext } from '@/lib/simulator/effect-text/conditions'
import { type ParserTrace, parseGuidedSteps, traceParseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'
import { type EffectTiming, TIMINGS } from '@/lib/simulator/effect-text/timing'

/** A typical board in the middle of a game, for which all reports evaluate the conditions of steps. */
export const BOARD: ConditionContext = {
  yourLifeCount: 2,
  leaderFamilies: [],
  opponentCharactersCount: 1,
  yourCharactersCount: 1,
  leaderColors: [],
  opponentDonCount: 5,
  yourDonCount: 5,
  deckSize: 30,
}

export interface TimingBlock {
  timing: EffectTiming
  trace: ParserTrace
  steps: GuidedStep[]
  /** False if the block has no clauses, for example if it contains only reminder text. */
  hasSteps: boolean
}

/** Returns the part of an effect text for each timing, traced and parsed. */
export function readTimingBlocks(effect: string | null | undefined): TimingBlock[] {
  return TIMINGS.flatMap((timing) => {
    const trace = traceParseGuidedSteps(effect, timing)
    if (!trace.timingFound || !trace.timingBody) return []
    const steps = parseGuidedSteps(effect, timing)
    return { timing, trace, steps, hasSteps: steps.length > 0 || trace.finalStepKinds.length > 0 }
  })
}
