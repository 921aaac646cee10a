// The guided steps show whether a card's text is understood; the engine then runs it with its own parser.
import { memoizeByText } from '@/lib/base/memoize-by-text'
import type { SimCard } from '@/lib/dozad-ai/sim-side'
import { parseGuidedSteps, traceParseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import type { GuidedStep, GuidedStepKind } from '@/lib/simulator/effect-text/steps'
import { TIMINGS } from '@/lib/simulator/effect-text/timing'
import { defaultIdFactory } from '@/lib/simulator/engine/don-operations'
import type { Turn } from '../game'
import type { MissingPatternDebug } from '../game-records'
import { engineExecuteOnPlayEffects } from './bridge'

/** Returns the steps of the first timing that has any. */
export function parseAnyTiming(text: string): GuidedStep[] {
  for (const timing of TIMINGS) {
    const steps = parseGuidedSteps(text, timing)
    if (steps.length > 0) return steps
  }
  return []
}

const countRecognized = (kinds: (GuidedStepKind | null)[]) =>
  kinds.filter((kind) => kind && kind !== 'raw').length

/** Returns what the coverage report recognises in a text, across all timings. */
export function probeCoverageRecognition(text: string) {
  const traces = TIMINGS.map((timing) => traceParseGuidedSteps(text, timing)).filter(
    (trace) => trace.timingFound && trace.timingBody,
  )
  const acceptedKinds = traces.flatMap((trace) =>
    trace.clauseTraces.map((clause) => clause.acceptedKind ?? null),
  )
  const finalStepKinds = traces.flatMap((trace) => trace.finalStepKinds)
  return {
    recognizedCount: countRecognized([...acceptedKinds, ...finalStepKinds]),
    finalStepKinds,
    acceptedKinds,
  }
}

// Cached, since tracing seven timings through every matcher would take longer than the rest of the game
const readEffect = memoizeByText((text) => ({
  kinds: parseAnyTiming(text).map(({ kind }) => kind),
  probe: probeCoverageRecognition(text),
}))

const QUOTED_TEXT_LENGTH = 240

/**
 * Runs the [On Play] and [Activate: Main] effects of a card that was just played. A headless game runs no
 * other timings.
 */
export function tryEffectAutomation({ game, side, me, op }: Turn, card: SimCard): void {
  const { kinds, probe } = readEffect(card.effect)
  if (kinds.length === 0) return
  const recognized = countRecognized(kinds)
  const where = { card: card.name, cardCode: card.code, phase: 'main' as const, side }
  const effectText = card.effect.slice(0, QUOTED_TEXT_LENGTH)

  if (recognized === 0 && probe.recognizedCount === 0) {
    const debug: MissingPatternDebug = {
      sourceFn: 'tryEffectAutomation',
      finalStepKinds: [...kinds, ...probe.finalStepKinds],
      acceptedKinds: [...probe.acceptedKinds],
      recognizedCount: 0,
      coverageRecognized: 0,
      localRecognized: 0,
    }
    game.chance.warn('[AI Runner] missing_pattern emitted', {
      card: card.name,
      code: card.code,
      phase: 'main',
      ...debug,
    })
    game.issues.push({
      kind: 'missing_pattern',
      ...where,
      patternType: 'Unparseable Effect',
      effectText,
      reason: 'Effect text could not be parsed into any recognized step.',
      debug,
    })
    return
  }

  if (recognized > 0 && recognized < kinds.length) {
    game.issues.push({
      kind: 'partial_effect_warning',
      ...where,
      patternType: 'Partial Parse',
      effectText,
      reason: `${recognized} clause(s) recognized, ${kinds.length - recognized} clause(s) unparsed.`,
    })
  }
  engineExecuteOnPlayEffects({
    card,
    me,
    op,
    timings: ['OnPlay', 'ActivateMain'],
    report: game.engineParity,
    departed: game.departed,
    idFactory: defaultIdFactory(game.chance.now),
  })
}
