/*
 * Turns an effect text into ordered steps, and can record how each stage came to its result. The
 * text is cut down to the part for one timing, split into clauses, and folded so that the parts of
 * a search are one clause again. `walkClause` then reads each clause as "cost: effect", as an
 * action with an optional condition, or as a raw step that keeps the words. Both exported
 * functions share it, so the steps and the trace follow the same rules; only the trace passes an
 * array that collects the attempts.
 */
import { splitClauses } from '@/lib/simulator/effect-text/clauses'
import { splitCondition } from '@/lib/simulator/effect-text/condition-split'
import {
  describeCondition,
  ifConditionPassed,
  type StepCondition,
  type StepConditionKind,
} from '@/lib/simulator/effect-text/conditions'
import { foldSearchSequence } from '@/lib/simulator/effect-text/folds'
import { saysYouMay, toClause, unreadStep } from '@/lib/simulator/effect-text/matcher'
import { PATTERNS, type PatternAttempt, readStep } from '@/lib/simulator/effect-text/patterns'
import { parsePrerequisiteClause } from '@/lib/simulator/effect-text/prerequisite'
import type { GuidedStep, GuidedStepKind } from '@/lib/simulator/effect-text/steps'
import { type EffectTiming, extractTimingBody, TIMING_MARKERS } from '@/lib/simulator/effect-text/timing'

type EffectText = string | null | undefined

/**
 * Parses the part of an effect text that belongs to a timing into ordered steps. If the timing's tag is
 * missing, the whole text is parsed: Events rely on this. Other callers may have to check for the tag first.
 */
export function parseGuidedSteps(effectText: EffectText, timing: EffectTiming): GuidedStep[] {
  const text = effectText?.trim() ?? ''
  const body = extractTimingBody(text, timing)
  if (timing === 'Trigger' && ACTIVATES_MAIN.test(body)) {
    // The recursion ends after one level, because the inner call has a timing other than Trigger.
    // If it finds no steps, the trigger's own text is parsed below.
    const steps = parseGuidedSteps(text, 'ActivateMain')
    if (steps.length > 0) return steps
  }
  // This is taken from the whole body before it is split, so that one "you may" makes the steps of
  // every clause optional.
  const inOptionalBody = saysYouMay(body)
  return foldSearchSequence(splitClauses(body)).flatMap((clause) => walkClause(clause, inOptionalBody).steps)
}

/**
 * Accepts a straight, a curly or no apostrophe, and "Main" with or without brackets.
 */
const ACTIVATES_MAIN = /activate\s+this\s+card['’]?s\s+\[?main\]?\s+effect/i

/** The parser's results for an effect text, stage by stage. */
export interface ParserTrace {
  /**
   * The trimmed text, or an empty string for null and undefined.
   */
  rawEffectText: string
  timing: EffectTiming
  timingBody: string
  /** Whether the text contains the timing's tag. */
  timingFound: boolean
  rawClauses: string[]
  foldedClauses: string[]
  /** One trace for each folded clause. */
  clauseTraces: ClauseTrace[]
  /**
   * The kinds for all clauses in one flat list. It can be longer than `clauseTraces`, since a cost
   * or a condition adds a step of its own.
   */
  finalStepKinds: GuidedStepKind[]
  /** Whether no clause was understood. */
  unknown: boolean
  summary: string
}

/**
 * Has either `acceptedKind` or `failureReason`, never both.
 */
export interface ClauseTrace {
  clause: string
  /** Whether the clause was parsed as "cost: effect". */
  prereqChain: boolean
  /** The clause without its condition. */
  innerBody: string
  /**
   * Stays empty for a "cost: effect" clause, because `parsePrerequisiteClause` isn't given the
   * array.
   */
  attempts: PatternAttempt[]
  conditionKind?: StepConditionKind
  conditionRaw?: string
  /** For a "cost: effect" clause, the kind of the effect. */
  acceptedKind?: GuidedStepKind
  failureReason?: string
}

/**
 * Parses like `parseGuidedSteps`, and returns the results of each stage. Unlike `parseGuidedSteps`, it
 * returns no steps for a text without the timing's tag.
 */
export function traceParseGuidedSteps(effectText: EffectText, timing: EffectTiming): ParserTrace {
  const text = effectText?.trim() ?? ''
  // The starting values describe an empty text, so each early return below only has to replace
  // what it has found out.
  const trace: ParserTrace = {
    rawEffectText: text,
    timing,
    timingBody: '',
    timingFound: false,
    rawClauses: [],
    foldedClauses: [],
    clauseTraces: [],
    finalStepKinds: [],
    unknown: true,
    summary: 'Empty effect text.',
  }
  if (!text) return trace

  trace.timingBody = extractTimingBody(text, timing)
  trace.timingFound = TIMING_MARKERS[timing].test(text)
  // A tag with nothing behind it ends here too: "[On Play] [When Attacking] Draw 1 card." has an
  // empty body for OnPlay, so `timingFound` is true but no clause is traced.
  if (!trace.timingFound || !trace.timingBody) {
    trace.summary = `Timing block [${timing}] not present in effect text.`
    return trace
  }

  if (timing === 'Trigger' && ACTIVATES_MAIN.test(trace.timingBody)) {
    const main = traceParseGuidedSteps(text, 'ActivateMain')
    if (main.timingFound && main.finalStepKinds.length > 0) {
      // The overrides must follow the spread; otherwise the trace would report ActivateMain as its
      // timing.
      return { ...main, timing, summary: `Trigger delegates to [Main] — ${main.summary}` }
    }
  }

  const inOptionalBody = saysYouMay(trace.timingBody)
  trace.rawClauses = splitClauses(trace.timingBody)
  trace.foldedClauses = foldSearchSequence(trace.rawClauses)
  for (const clause of trace.foldedClauses) {
    const attempts: PatternAttempt[] = []
    const reading = walkClause(clause, inOptionalBody, attempts)
    trace.clauseTraces.push(traceClause(clause, reading, attempts))
    trace.finalStepKinds.push(...reading.steps.map((step) => step.kind))
  }

  const clauses = trace.clauseTraces.length
  // A `conditionCheck` step counts as known, so a recognized condition before an unknown action
  // gives 1 of 2.
  const known = trace.finalStepKinds.filter((kind) => kind !== 'raw').length
  trace.unknown = known === 0
  trace.summary = trace.unknown
    ? `All ${clauses} clause(s) fell through to raw. See per-clause failureReason.`
    : `${known}/${trace.finalStepKinds.length} step(s) parsed across ${clauses} clause(s).`
  return trace
}

interface ClauseReading {
  steps: GuidedStep[]
  isChain: boolean
  /** The clause without its condition. */
  inner: string
  condition?: StepCondition
  acceptedKind?: GuidedStepKind
}

function walkClause(clause: string, inOptionalBody: boolean, attempts?: PatternAttempt[]): ClauseReading {
  const chain = parsePrerequisiteClause(clause, inOptionalBody)
  // Costs are tried before conditions, since a condition may follow the colon, as in "DON!! −1: If
  // you have 3 or less Life, draw 1 card". The last step of the chain is the effect.
  if (chain) return { steps: chain, isChain: true, inner: clause, acceptedKind: chain.at(-1)!.kind }

  const { body: inner, condition } = splitCondition(clause)
  const action = toClause(inner, inOptionalBody)
  const reading = { isChain: false, inner, condition }
  const step = readStep(action, PATTERNS, attempts)
  if (step) {
    // The key is added only if there is a condition; a `condition` of undefined would fail the
    // strict comparisons in the tests.
    return { ...reading, steps: [condition ? { ...step, condition } : step], acceptedKind: step.kind }
  }

  if (!condition) return { ...reading, steps: [unreadStep(action)] }
  if (condition.kind === 'raw') {
    // Neither half was recognized, so the step keeps the full clause, including the words of the
    // condition, for the player to read.
    return { ...reading, steps: [{ ...unreadStep(toClause(clause, inOptionalBody)), condition }] }
  }
  // The condition can be checked even though the action is unknown. It becomes a step of its own,
  // and the raw step after it depends on its result: "If your Leader is multicolored, dance" gives
  // `conditionCheck`, then `raw`.
  return {
    ...reading,
    steps: [
      {
        kind: 'conditionCheck',
        text: describeCondition(condition),
        raw: condition.raw,
        optional: false,
        confidence: 1,
        condition,
        role: 'condition',
      },
      {
        ...unreadStep(action),
        requiresPrevious: true,
        condition: ifConditionPassed(),
      },
    ],
  }
}

function traceClause(clause: string, reading: ClauseReading, attempts: PatternAttempt[]): ClauseTrace {
  const { isChain, inner, condition, acceptedKind } = reading
  return {
    clause,
    prereqChain: isChain,
    innerBody: inner,
    attempts,
    ...(condition && { conditionKind: condition.kind, conditionRaw: condition.raw }),
    ...(acceptedKind ? { acceptedKind } : { failureReason: explainFailure(inner, condition, attempts) }),
  }
}

function explainFailure(
  inner: string,
  condition: StepCondition | undefined,
  attempts: PatternAttempt[],
): string {
  // A raw condition falls through to the counts below, because there is no recognized kind to
  // report.
  if (condition && condition.kind !== 'raw') {
    return `Condition [${condition.kind}] recognized but body action "${inner}" matched no parser pattern.`
  }
  const matched = attempts.filter((attempt) => attempt.matchedKind).length
  return matched > 0
    ? `${attempts.length} patterns ran; ${matched} matched but were rejected (below confidence threshold or kind=raw).`
    : `${attempts.length} parser patterns ran; none matched clause "${inner}".`
}
