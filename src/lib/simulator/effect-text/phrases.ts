/**
 * Collapses each run of white space into one space. The patterns run on such a copy, because long runs of
 * spaces in the printed text could make an optional group backtrack for seconds.
 */
export function collapseSpaces(text: string): string {
  const trimmed = text.trim()
  return /\s\s|[^\S ]/.test(trimmed) ? trimmed.replace(/\s+/g, ' ') : trimmed
}

/**
 * Builds a case-insensitive pattern from words as printed on cards, for text that went through
 * `collapseSpaces`.
 *
 * Effect texts come from outside, so keep patterns cheap: no unlimited gap between two phrases (see `GAP`),
 * and no name that can extend over the next opening bracket.
 */
export function phrase(words: TemplateStringsArray, ...fragments: string[]): RegExp {
  return new RegExp(String.raw(words, ...fragments), 'i')
}

/**
 * Matches spaces after a `^` in multiline mode. It excludes every line break that `^` recognises: otherwise,
 * scanning a run of line breaks would take quadratic time.
 */
export const INDENT = String.raw`[^\S\r\n\u2028\u2029]*`

/** The named groups that a phrase has matched. */
export type Words = Record<string, string | undefined>

/** Quantifier for the text between two phrases of one clause. */
export const GAP = '{0,200}?'

export const UP_TO = '(?:up to )?'
export const COUNT = String.raw`\d+|one|an?|two|three`
/** A count word, parsed by `wordToNum`. */
export const NUM = `(?<n>${COUNT})`
/** Like `NUM`, but without "an", for counts that are always followed by a word like "card". */
export const NUM_BUT_AN = String.raw`(?<n>\d+|one|a|two|three)`
export const TYPE = '(?<cardType>character|event|stage)'
export const COLOR = '(?<color>black|blue|red|green|yellow|purple|white)'
export const DON = 'DON!{0,2}'
export const KO = String.raw`K\.? ?O\.?`
export const FACE_UP = 'face[- ]?up'

/**
 * This and the next three patterns accept only the straight apostrophe; `ANY_OPPONENT` also accepts curly
 * ones.
 */
export const YOUR_OPPONENTS = "your opponent'?s?"
export const THE_OPPONENTS = "the opponent'?s?"
export const ITS_OWNERS = "its owner'?s?"
export const THE_OWNERS = "the owner'?s?"
export const ANY_OPPONENT = "your opponent(?:['’‘]s)?"

export const POSSESSOR_OPT = `(?: (?:of )?(?<whose>${ANY_OPPONENT}|opponent|your))?`
export const SUBTYPE_OPT = String.raw`(?:[{["](?<subtype>[^{}[\]"]+)[}\]"] (?:type )?)?`
export const COST_OPT = String.raw`(?:(?:with )?(?:a )?cost (?:of )?(?<maxCost>\d+) or less )?`

/** A trait in brackets or quotes, which `unwrap` removes. */
export const TRAIT = String.raw`(?<trait>\{[^{}]+\}|"[^"]+"|\[[^[\]]+\])`
/** One name in brackets. */
export const NAME = String.raw`\[[^[\]]+\]`
const JOINER = ' ?(?:, ?(?:or ?)?|or ?)'
export const NAMES = `${NAME}(?:${JOINER}${NAME})*`
export const TWO_OR_MORE_NAMES = `${NAME}(?:${JOINER}${NAME})+`

const NUMBER_WORDS = new Map([
  ['two', 2],
  ['three', 3],
  ['four', 4],
  ['five', 5],
  ['six', 6],
  ['seven', 7],
])

/** Parses a count; a missing or unknown word counts as 1. */
export function wordToNum(word: string | undefined): number {
  const text = word?.trim().toLowerCase() ?? ''
  const digits = Number.parseInt(text, 10)
  return Number.isNaN(digits) ? (NUMBER_WORDS.get(text) ?? 1) : digits
}

export function toNumber(digits: string | undefined): number | undefined {
  return digits === undefined ? undefined : Number(digits)
}

/** Parses "+1000" and "− 2". Cards use three different characters as a minus sign. */
export function toSigned(value: string): number {
  return Number(value.replace(/[−–]/, '-').replaceAll(' ', ''))
}

/** "{Navy}" → "Navy" */
export function unwrap(enclosed: string | undefined): string | undefined {
  return enclosed?.slice(1, -1).trim()
}

export function listNames(names: string): string[] {
  return Array.from(names.matchAll(/\[([^[\]]+)\]/g), ([, name]) => name!.trim())
}

/** Trims a text and removes the full stops at its end. */
export function trimFullStops(text: string): string {
  const trimmed = text.trim()
  let end = trimmed.length
  while (trimmed[end - 1] === '.') end--
  return trimmed.slice(0, end).trim()
}
