import { INDENT } from '@/lib/simulator/effect-text/phrases'

export const TIMINGS = [
  'OnPlay',
  'WhenAttacking',
  'OnKO',
  'Trigger',
  'ActivateMain',
  'EndOfYourTurn',
  'EndOfOpponentsTurn',
] as const

export type EffectTiming = (typeof TIMINGS)[number]

/**
 * Where a timing tag can stand: at the start of a line, or after a full stop or a closing bracket. "[Rush]"
 * inside a sentence is only a word. Spaces may precede the tag, but no line breaks: a new line starts after
 * them anyway.
 */
const TIMING_ANCHOR = String.raw`(?<anchor>^|[.\]])${INDENT}`

const ON_KO = String.raw`On\s+K\.?\s*O\.?`
const ACTIVATE_MAIN = String.raw`Activate\s*:\s*Main|Main`
const END_OF_YOUR_TURN = String.raw`End\s+of\s+Your\s+Turn`
const END_OF_OPPONENTS_TURN = String.raw`End\s+of\s+Your\s+Opponent['’]?s\s+Turn`

const timingTag = (words: string) => new RegExp(String.raw`${TIMING_ANCHOR}\[\s*(?:${words})\s*\]`, 'im')

/** Patterns for the tag that starts the text of each timing. */
export const TIMING_MARKERS: Record<EffectTiming, RegExp> = {
  OnPlay: timingTag(String.raw`On\s+Play`),
  WhenAttacking: timingTag(String.raw`When\s+Attacking`),
  OnKO: timingTag(ON_KO),
  Trigger: timingTag('Trigger'),
  ActivateMain: timingTag(ACTIVATE_MAIN),
  EndOfYourTurn: timingTag(END_OF_YOUR_TURN),
  EndOfOpponentsTurn: timingTag(END_OF_OPPONENTS_TURN),
}

const ENDING_WORDS = [
  String.raw`On\s+Play`,
  ON_KO,
  String.raw`When\s+Attacking`,
  'Trigger',
  ACTIVATE_MAIN,
  'Counter',
  'Blocker',
  'Banish',
  'Rush',
  String.raw`Double\s+Attack`,
  END_OF_YOUR_TURN,
  END_OF_OPPONENTS_TURN,
  String.raw`End\s+of\s+the\s+Turn`,
  String.raw`Opponent['’]?s\s+Turn`,
  String.raw`Your\s+Turn`,
].join('|')

const ENDING_TAG = new RegExp(
  String.raw`${TIMING_ANCHOR}\[\s*(?:DON!!|(?:${ENDING_WORDS})(?![a-z0-9]))[^[\]]*\]`,
  'im',
)

/** "[On Play]/[When Attacking] …" is one effect with two timings. */
const JOINED_TAGS = /^(?:\s*\/\s*\[\s*[a-z][^\]]*\])+/i

/**
 * Returns the part of an effect text that belongs to a timing, or the whole text if the timing's tag is
 * missing.
 */
export function extractTimingBody(text: string, timing: EffectTiming): string {
  const tag = TIMING_MARKERS[timing].exec(text)
  if (!tag) return text.trim()
  const rest = text.slice(tag.index + tag[0].length).replace(JOINED_TAGS, '')
  const ending = ENDING_TAG.exec(rest)
  if (!ending) return rest.trim()
  return rest.slice(0, ending.index + (ending.groups?.anchor ?? '').length).trim()
}
