import { parseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'
import { isSequel, isWhole } from './automatic-steps'

/**
 * The steps of an effect that the player resolves. Where a step leaves words out, as in "Draw 3 cards and place 2 cards
 * …", they follow as a step to do by hand, but never between a cost and its effect.
 */
export function stepsForPlayer(effectText: string, timing: EffectTiming): GuidedStep[] {
  const steps: GuidedStep[] = []
  const leftovers: GuidedStep[] = []
  for (const step of parseGuidedSteps(effectText, timing)) {
    if (!isSequel(step)) steps.push(...leftovers.splice(0))
    steps.push(step)
    const { raw, optional } = step
    if (!isWhole(step)) leftovers.push({ kind: 'raw', text: raw, raw, optional, confidence: 0 })
  }
  return [...steps, ...leftovers]
}
