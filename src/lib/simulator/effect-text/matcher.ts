import { collapseSpaces, type Words } from '@/lib/simulator/effect-text/phrases'
import type {
  End,
  GuidedStep,
  GuidedStepKind,
  Side,
  StepBase,
  StepFields,
  StepOfKind,
} from '@/lib/simulator/effect-text/steps'

/** A clause as passed to the matchers, without its leading condition. */
export interface Clause {
  /** The clause as printed. */
  raw: string
  /** `raw` after `collapseSpaces`, for the patterns. */
  words: string
  /** Whether the player may decline what the clause asks for. */
  optional: boolean
  /** Whether the text of the whole timing says "you may", which makes its steps optional by default. */
  inOptionalBody: boolean
}

/** Parses one clause into one step, or returns `undefined`. It must accept any text. */
export type StepMatcher = (clause: Clause) => GuidedStep | undefined

export function saysYouMay(text: string): boolean {
  return /\byou\s+may\b/i.test(text)
}

export function toClause(text: string, inOptionalBody: boolean): Clause {
  const raw = text.trim()
  const optional = inOptionalBody || saysYouMay(raw) || /\bup\s+to\b/i.test(raw)
  return { raw, words: collapseSpaces(raw), optional, inOptionalBody }
}

/** Returns the step for a clause that no matcher recognises. */
export function unreadStep({ raw, optional }: Clause): StepOfKind<'raw'> {
  return { kind: 'raw', text: raw, raw, optional, confidence: 0 }
}

/**
 * The fields that a matcher reads from a clause. They may override the default `confidence` and `optional`.
 */
type Reading<Kind extends GuidedStepKind> = StepFields[Kind] &
  Partial<Pick<StepBase, 'confidence' | 'optional'>>

/**
 * Length of the shortest known wording. Shorter clauses are skipped, so that a text of thousands of fragments
 * doesn't run every pattern on each of them.
 */
const SHORTEST_WORDING = 'DON-1'.length

/**
 * Creates a matcher that passes the match of the first matching pattern to `read`. `read` may still reject
 * the clause by returning `undefined`.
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
      return omitUndefined<object>(step) as GuidedStep
    }
    return undefined
  }
}

/** Removes `undefined` fields, so that a field either has a value or doesn't exist. */
export function omitUndefined<Fields extends object>(fields: Fields): Fields {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Fields
}

export function isOpponents(whose: string | undefined): boolean {
  return /opponent/i.test(whose ?? '')
}

/** Returns the side that a possessive such as "your opponent's" refers to. */
export function sideOf(whose: string | undefined): Side {
  return isOpponents(whose) ? 'opponent' : 'owner'
}

/** Like `sideOf`, for an optional possessive. Without one, cards of either side qualify. */
export function anySideOf(whose: string | undefined): Side | 'any' {
  return whose === undefined ? 'any' : sideOf(whose)
}

export function endOf(words: string | undefined): End {
  return /bottom/i.test(words ?? '') ? 'bottom' : 'top'
}

/** Like `endOf`, for wordings that may also say "top or bottom". */
export function eitherEndOf(words: string | undefined): End | 'either' {
  return / or /i.test(words ?? '') ? 'either' : endOf(words)
}
