import { squeeze, type Words } from '@/lib/simulator/effect-text/phrases'
import type {
  End,
  GuidedStep,
  GuidedStepKind,
  Side,
  StepBase,
  StepFields,
  StepOfKind,
} from '@/lib/simulator/effect-text/steps'

/** A clause as the matchers get it, its leading condition taken off. */
export interface Clause {
  /** As printed. */
  raw: string
  /** Squeezed, for the patterns. */
  words: string
  /** The player may decline what the clause asks for. */
  optional: boolean
  /** The text of the whole timing says "you may", which makes each of its steps optional. */
  inOptionalBody: boolean
}

/** Reads one clause as one step, or answers nothing. It may be called with any text. */
export type StepMatcher = (clause: Clause) => GuidedStep | undefined

export function saysYouMay(text: string): boolean {
  return /\byou\s+may\b/i.test(text)
}

export function toClause(text: string, inOptionalBody: boolean): Clause {
  const raw = text.trim()
  const optional = inOptionalBody || saysYouMay(raw) || /\bup\s+to\b/i.test(raw)
  return { raw, words: squeeze(raw), optional, inOptionalBody }
}

/** The step of a clause that no matcher reads. */
export function unreadStep({ raw, optional }: Clause): StepOfKind<'raw'> {
  return { kind: 'raw', text: raw, raw, optional, confidence: 0 }
}

/** What a matcher reads off a clause; it may overrule the usual confidence and optionality. */
type Reading<Kind extends GuidedStepKind> = StepFields[Kind] &
  Partial<Pick<StepBase, 'confidence' | 'optional'>>

/** No wording is shorter. Without this, a text of thousands of crumbs would keep every pattern busy with each. */
const SHORTEST_WORDING = 'DON-1'.length

/**
 * Makes a matcher from its patterns; the first that fits is read. `read` may still refuse the clause by answering
 * nothing.
 */
export function matcher<Kind extends GuidedStepKind>(
  kind: Kind,
  confidence: number,
  patterns: RegExp | RegExp[],
  read: (words: Words, clause: Clause) => Reading<Kind> | undefined,
): StepMatcher {
  const readings = [patterns].flat()
  return (clause) => {
    if (clause.words.length < SHORTEST_WORDING) return undefined
    for (const pattern of readings) {
      const found = pattern.exec(clause.words)
      if (!found) continue
      const fields = read(found.groups ?? {}, clause)
      if (!fields) return undefined
      const step = { kind, optional: clause.optional, confidence, raw: clause.raw, ...fields }
      return withoutGaps<object>(step) as GuidedStep
    }
    return undefined
  }
}

/** Leaves out what was not read, so that a field is either there with a value or not there at all. */
export function withoutGaps<Fields extends object>(fields: Fields): Fields {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Fields
}

export function isOpponents(whose: string | undefined): boolean {
  return /opponent/i.test(whose ?? '')
}

/** The side that a required possessor names. */
export function sideOf(whose: string | undefined): Side {
  return isOpponents(whose) ? 'opponent' : 'owner'
}

/** The side that an optional possessor names; cards of either side qualify without one. */
export function anySideOf(whose: string | undefined): Side | 'any' {
  return whose === undefined ? 'any' : sideOf(whose)
}

export function endOf(words: string | undefined): End {
  return /bottom/i.test(words ?? '') ? 'bottom' : 'top'
}

/** For the positions that may also say "top or bottom". */
export function eitherEndOf(words: string | undefined): End | 'either' {
  return / or /i.test(words ?? '') ? 'either' : endOf(words)
}
