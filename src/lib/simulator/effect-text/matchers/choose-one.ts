/*
 * Turns a "choose one" clause into a single step whose options are lists of steps, each read by
 * the `readStep` that the caller passes in. It works on `raw`, because dash and asterisk bullets
 * count only at the start of a line. A clause with fewer than two options is rejected.
 */
import { splitClauses } from '@/lib/simulator/effect-text/clauses'
import { splitCondition } from '@/lib/simulator/effect-text/condition-split'
import { type Clause, type StepMatcher, toClause, unreadStep } from '@/lib/simulator/effect-text/matcher'
import { INDENT, trimFullStops } from '@/lib/simulator/effect-text/phrases'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'

const HEADER = /\bchoose\s+one\s*[:-]\s*/i
const BULLET = new RegExp(String.raw`[•·]\s+|^${INDENT}[-*]\s+`, 'm')

/** Parses "Choose one: …". `readStep` parses the options with the other matchers. */
export function chooseOne(readStep: (clause: Clause) => GuidedStep | undefined): StepMatcher {
  return ({ raw, optional, inOptionalBody }) => {
    const header = HEADER.exec(raw)
    if (!header) return undefined
    const optionLabels = raw
      .slice(header.index + header[0].length)
      .split(BULLET)
      .map(trimFullStops)
      .filter((label) => label !== '')
    if (optionLabels.length < 2) return undefined

    const readOption = (text: string): GuidedStep => {
      const { body, condition } = splitCondition(text)
      // The fallback is built from `text`, not `body`, so that the raw step holds the option's
      // full wording, including its condition.
      const step = readStep(toClause(body, inOptionalBody)) ?? {
        ...unreadStep(toClause(text, inOptionalBody)),
        optional: false,
      }
      return condition ? { ...step, condition } : step
    }
    const options = optionLabels.map((label) => splitClauses(label).map(readOption))
    return { kind: 'chooseOne', optional, confidence: 0.9, raw, options, optionLabels }
  }
}
