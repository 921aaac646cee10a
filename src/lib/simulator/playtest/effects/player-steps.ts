import { parseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'
import { isSequel, isWhole } from './automatic-steps'

/**
 * Returns the steps of an effect for the player to resolve. If a step doesn't cover all its words, as in
 * "Draw 3 cards and place 2 cards …", a manual step with the text follows, but never between a cost and its
 * effect.
 */
export function stepsForPlayer(effectText: string, timing: EffectTiming): GuidedStep[] {
  const steps: GuidedStep[] = []
  const leftovers: GuidedStep[] = []
  for (const step of parseGuidedSteps(effectText, timing)) {
    if (!isSequel(step)) steps.push(...leftovers.splice(0))
    steps.push(step)
    const { raw, optional } = step
    const words = raw.replace(/^\[Once Per Turn\] /i, '')
    if (!isWhole({ ...step, raw: words }))
      leftovers.push({ kind: 'raw', text: raw, raw, optional, confidence: 0 })
  }
  return [...steps, ...leftovers]
}
