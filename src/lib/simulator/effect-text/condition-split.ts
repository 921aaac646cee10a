/*
 * Separates a leading "If …," from a clause and turns it into a typed condition. The clause is
 * tried against "if you do", then against the fixed wordings, and last against a looser parser
 * that works on the text before the first comma. Counts of Life and DON!! cards go through one
 * shared function, which the fixed wordings and the looser parser both call. Wording that nothing
 * recognizes ends as a `raw` condition, so the text isn't lost.
 */
import { andCondition, type StepCondition } from '@/lib/simulator/effect-text/conditions'
import {
  COUNT,
  collapseSpaces,
  DON,
  FACE_UP,
  listNames,
  NAMES,
  phrase,
  trimFullStops,
  type Words,
  wordToNum,
} from '@/lib/simulator/effect-text/phrases'

interface ConditionSplit {
  /** The clause without its condition. */
  body: string
  /**
   * Absent if no condition was split off; `body` is then the clause exactly as it was passed in.
   */
  condition?: StepCondition
}

/**
 * Anchored at the start, so that "your opponent's Leader" can't match.
 */
const LEADER = '^(?:(?:your|the) )?leader'
const BRACED = String.raw`\{(?<trait>[^{}]+)\}`

/**
 * Conditions with a fixed wording; the first match wins. Each pattern includes the comma after the condition.
 */
const FIXED_CONDITIONS: [RegExp, (words: Words) => StepCondition][] = [
  [
    phrase`${LEADER} is multicolou?red(?:(?:,? and| while| ?&&) (?<more>[^,]+))? ?,`,
    ({ more }) =>
      andCondition(
        { kind: 'leaderIsMulticolored', raw: 'your Leader is multicolored' },
        parseSubCondition(more),
      ),
  ],
  [phrase`^(?:your )?deck has 0 cards? ?,`, () => ({ kind: 'deckIsEmpty', raw: 'your deck has 0 cards' })],
  [
    phrase`^(?:your )?opponent(?:['’]s)? has (?<n>\d+) or more cards? in (?:their|his|her) hand ?,`,
    (words) => {
      const n = wordToNum(words.n)
      return { kind: 'opponentHandAtLeast', n, raw: `opponent has ${n}+ cards in hand` }
    },
  ],
  [
    phrase`^you have (?:(?<n>${COUNT}) (?:or more )?)?${FACE_UP} life cards? ?,`,
    (words) => {
      const n = wordToNum(words.n)
      const raw = n === 1 ? 'you have a face-up Life card' : `you have ${n}+ face-up Life cards`
      return { kind: 'yourFaceUpLifeAtLeast', n, raw }
    },
  ],
  [
    phrase`^you have (?:(?<n>${COUNT}|four|five) (?:or more )?)?${BRACED} characters? ?,`,
    (words) => {
      const n = wordToNum(words.n)
      const trait = words.trait!.trim()
      const raw = n === 1 ? `you have a {${trait}} Character` : `you have ${n}+ {${trait}} Characters`
      return { kind: 'hasCharacterWithTrait', trait, n, raw }
    },
  ],
  [
    phrase`${LEADER} has (?:the )?${BRACED} (?:type|trait|family) ?,`,
    (words) => {
      const trait = words.trait!.trim()
      return { kind: 'leaderHasTrait', trait, raw: `your Leader has the {${trait}} type` }
    },
  ],
  [
    phrase`${LEADER} is (?<names>${NAMES}) ?,`,
    (words) => {
      const names = listNames(words.names!)
      return {
        kind: 'leaderIsName',
        names,
        raw: `your Leader is ${names.map((name) => `[${name}]`).join(', ')}`,
      }
    },
  ],
  [
    phrase`${LEADER} (?:has|is) (?:(?:a|the) )?${BRACED} ?,`,
    (words) => {
      const trait = words.trait!.trim()
      return { kind: 'leaderHasTrait', trait, raw: `your Leader has {${trait}}` }
    },
  ],
  [
    phrase`^the number of ${DON} cards? on your field is (?:equal to or less than|less than or equal to|equal to) the number (?:of ${DON} cards? )?on your opponent(?:['’]?s)? field ?,`,
    () => ({ kind: 'yourDonLeqOpponentDon', raw: "your DON!! on field ≤ opponent's DON!! on field" }),
  ],
]

/** Splits a leading "If …," off a clause. */
export function splitCondition(clause: string): ConditionSplit {
  // "If you do not" means the opposite
  const done = /^\s*if\s+you\s+(?:do|did(?:\s+so)?)\b(?!\s+not\b)\s*,?/i.exec(clause)
  // If nothing follows, or the text spans lines, this falls through to the general path below,
  // which hands back a clause with line breaks unchanged.
  if (done) {
    const body = clause.slice(done[0].length).trim()
    if (body && !hasLineBreak(body)) {
      return { body, condition: { kind: 'previousStepExecuted', raw: 'if you do' } }
    }
  }

  const start = /^\s*if\s+/i.exec(clause)
  if (!start) return { body: clause }
  const rest = clause.slice(start[0].length)
  if (hasLineBreak(rest)) return { body: clause }

  // The patterns are written with single spaces, so they run on a collapsed copy, but the body is
  // cut from `rest` to keep its own spacing.
  const words = collapseSpaces(rest)
  for (const [pattern, read] of FIXED_CONDITIONS) {
    const found = pattern.exec(words)
    if (!found) continue
    // An index in the collapsed copy needn't fit `rest`, so the cut is found by counting commas.
    // "your Leader is [Sabo], [Ace] or [Koala], X" matches with two commas, and the body starts
    // after the second one.
    const commas = found[0].split(',').length - 1
    return { body: textAfterCommas(rest, commas), condition: read(found.groups ?? {}) }
  }

  // A free condition ends at its first comma. Without a comma nothing marks where the effect
  // starts, so the clause stays whole.
  const comma = rest.indexOf(',')
  if (comma < 0) return { body: clause }
  return { body: rest.slice(comma + 1).trim(), condition: parseFreeCondition(rest.slice(0, comma).trim()) }
}

const hasLineBreak = (text: string) => /[\r\n]/.test(text)

/**
 * `text` must contain at least `commas` commas: a failed search gives −1 + 1 = 0 and would restart
 * from the beginning.
 */
function textAfterCommas(text: string, commas: number): string {
  let end = 0
  for (let i = 0; i < commas; i++) end = text.indexOf(',', end) + 1
  return text.slice(end).trim()
}

/**
 * Has no `g` flag, so `exec` and `test` can share it without a position carried over between
 * calls.
 */
const CONJUNCTION = / (?:and|while|&&) /i
/**
 * Matches a Leader's trait, with or without braces, even after another condition, but never the opponent's
 * Leader.
 */
const UNBRACED_TRAIT = phrase`(?:^|\b(?:your|the) )leader (?:has|is) (?:(?:a|the) )?\{?(?<trait>[a-z][a-z0-9 '-]{0,80}?)\}?(?: (?:type|trait|family))?$`
const OPPONENT_CHARACTERS = phrase`opponent has (?<n>\d+) or more character`
const YOUR_CHARACTERS = phrase`you have (?<n>\d+) or more character`

/**
 * Tries the strictest readings first. `raw` keeps the wording of the clause, while matching mostly
 * uses the collapsed copy.
 */
function parseFreeCondition(raw: string): StepCondition {
  const words = collapseSpaces(raw)

  const joined = CONJUNCTION.exec(words)
  if (joined) {
    // The cut leaves the conjunction out of both halves. "you have 2 or less Life and your
    // opponent has 3 or more DON!! cards" gives `lifeAtMost` 2 and `opponentDonAtLeast` 3.
    const first = parseSubCondition(words.slice(0, joined.index))
    const second = parseSubCondition(words.slice(joined.index + joined[0].length))
    // Joined only if both halves are understood; otherwise the text is tried again as a whole.
    if (first && second) return andCondition(first, second)
  }

  const counted = parseSubCondition(raw)
  if (counted) return counted

  const trait = UNBRACED_TRAIT.exec(words)?.groups?.trait
  // "Navy type and you have 3 or more Characters" isn't a trait
  if (trait && !CONJUNCTION.test(trait)) return { kind: 'leaderHasTrait', trait: trait.trim(), raw }
  const opponents = OPPONENT_CHARACTERS.exec(words)
  if (opponents) return { kind: 'opponentCharactersAtLeast', n: wordToNum(opponents.groups?.n), raw }
  const yours = YOUR_CHARACTERS.exec(words)
  if (yours) return { kind: 'yourCharactersAtLeast', n: wordToNum(yours.groups?.n), raw }
  if (/^you (?:do|did(?: so)?)$/i.test(words)) return { kind: 'previousStepExecuted', raw }
  // Evaluates to `null`, which leaves the decision open instead of counting as a failure.
  return { kind: 'raw', raw }
}

const OPPONENT_HAS = "opponent(?:['’]s)? has"
/**
 * The group names `n` and `bound` are read by `parseSubCondition`, so they must change together.
 */
const BOUND = String.raw`(?<n>\d+) or (?<bound>less|fewer|more)`

/**
 * Each row holds a pattern, the kind for "less" or "fewer", and the kind for "more", in that
 * order. `as const` keeps the kinds as literal types, which the returned condition needs.
 */
const COUNT_PHRASES = [
  [phrase`${OPPONENT_HAS} ${BOUND} ${DON}`, 'opponentDonAtMost', 'opponentDonAtLeast'],
  [phrase`you have ${BOUND} ${DON}`, 'yourDonAtMost', 'yourDonAtLeast'],
  [phrase`${OPPONENT_HAS} ${BOUND} life`, 'opponentLifeAtMost', 'opponentLifeAtLeast'],
  [phrase`you have ${BOUND} life`, 'lifeAtMost', 'lifeAtLeast'],
] as const

/** Parses a count of Life or DON!! cards: "you have 2 or less Life". */
export function parseSubCondition(text: string | undefined): StepCondition | undefined {
  // Accepts `undefined` so that an optional regex group can be passed straight in; no pattern
  // matches then.
  const raw = trimFullStops(text ?? '')
  const words = collapseSpaces(raw)
  for (const [pattern, atMost, atLeast] of COUNT_PHRASES) {
    const groups = pattern.exec(words)?.groups
    if (groups) {
      return { kind: groups.bound!.toLowerCase() === 'more' ? atLeast : atMost, n: wordToNum(groups.n), raw }
    }
  }
  return undefined
}
