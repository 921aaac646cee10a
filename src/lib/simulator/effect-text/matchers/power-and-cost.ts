/*
 * Recognises clauses that change cost or power or grant a keyword, and turns each into a step. The
 * patterns are assembled from string fragments with named groups, and helpers such as `subjectOf`,
 * `givenTo` and `lasting` read those groups back. Renaming a group therefore means changing the
 * helpers too. Two sentence forms recur: a subject that "gains" something, and an instruction to
 * "give" something to a target.
 */
import { parseDurationPhrase } from '@/lib/simulator/effect-text/durations'
import { anySideOf, matcher, sideOf } from '@/lib/simulator/effect-text/matcher'
import {
  ANY_OPPONENT,
  GAP,
  NUM,
  phrase,
  SUBTYPE_OPT,
  toSigned,
  UP_TO,
  type Words,
  wordToNum,
  YOUR_OPPONENTS,
} from '@/lib/simulator/effect-text/phrases'
import type { Keyword } from '@/lib/simulator/effect-text/steps'

/**
 * The plural "s" stays outside the group, so `target` holds the singular, which the `\b` in
 * `namesCharacter` requires.
 */
const TARGET = '(?<target>Leader or Character|Leader|Character)s?'
const WHOSE_OPT = `(?:(?<whose>${YOUR_OPPONENTS}|opponent|your) ?)?`
const THIS_CARD = '(?<self>this (?:Character|card))'
const COUNTED = String.raw`\b${UP_TO}${NUM} (?:of )?${WHOSE_OPT}`
/**
 * Either `self` or the groups `n`, `whose` and `target` are filled, never both. `subjectOf` relies
 * on this.
 */
const SUBJECT = `(?<subject>${THIS_CARD}|${COUNTED}${SUBTYPE_OPT}${TARGET})`
const PLAIN_SUBJECT = `(?<subject>${THIS_CARD}|${COUNTED}${TARGET})`

/**
 * Unlike `COUNTED`, this requires a possessive, so `givenTo` can use `sideOf` without handling a
 * missing one.
 */
const GIVE = String.raw`\bgive (?:(?<all>all|each|every)|${UP_TO}${NUM}) (?:of )?(?<whose>${ANY_OPPONENT}|opponent|your) ${SUBTYPE_OPT}${TARGET}`

/**
 * Accepts a hyphen, a minus sign or an en dash. The hyphen comes first in the brackets so that it
 * isn't read as a range.
 */
const SIGNED = String.raw`(?<delta>[-+−–] ?\d+)`
const SIGNED_POWER = String.raw`(?<delta>[-+−–] ?\d{3,5}) ?power`
/**
 * The text runs up to the next full stop or semicolon, so a clause joined with "; " doesn't leak
 * into the duration.
 */
const DURATION_OPT = '(?: (?<duration>(?:during|until)[^.;]*|(?:for )?this turn))?'

function lasting(words: string | undefined) {
  const { duration, label } = parseDurationPhrase(words)
  return { duration, durationLabel: label }
}

/**
 * Returns the targets named in "this Character gains" or "up to 1 of your Characters gains". If none is
 * named, the target is the card itself.
 */
function subjectOf({ subject, self, n, whose }: Words) {
  // In `gainPower` and `grantKeyword` the subject is optional, so a bare "gains +1000 power"
  // arrives here without one.
  return subject === undefined || self !== undefined
    ? { targetSide: 'self' as const, upTo: 1 }
    : { targetSide: anySideOf(whose), upTo: wordToNum(n) }
}

function givenTo({ all, n, whose }: Words) {
  // "All", "each" and "every" capture no number, so the limit is set to 99.
  return { upTo: all ? 99 : wordToNum(n), targetSide: sideOf(whose) }
}

/**
 * With these helpers, a `target` of "Leader or Character" allows a Leader without being
 * Leader-only, "Leader" is both, and "Character" is neither.
 */
const namesLeader = (words: string | undefined) => /leader/i.test(words ?? '')
const namesCharacter = (words: string | undefined) => /\bcharacter\b/i.test(words ?? '')
const namesOnlyLeader = (words: string | undefined) =>
  /\bleader\b/i.test(words ?? '') && !namesCharacter(words)

export const gainCost = matcher(
  'modifyCost',
  0.85,
  phrase`${SUBJECT} (?:gains?|gets?) ${SIGNED} cost\b${DURATION_OPT}`,
  (words) => ({
    ...subjectOf(words),
    delta: toSigned(words.delta!),
    ...lasting(words.duration),
    subtype: words.subtype?.trim(),
    allowLeader: namesLeader(words.target),
  }),
)

/**
 * "Give up to 1 of your opponent's Characters −3 cost during this turn" gives `upTo` 1, 'opponent'
 * and a `delta` of −3.
 */
export const giveCost = matcher(
  'modifyCost',
  0.85,
  phrase`${GIVE} ${SIGNED} cost\b${DURATION_OPT}`,
  (words) => ({
    ...givenTo(words),
    delta: toSigned(words.delta!),
    ...lasting(words.duration),
    subtype: words.subtype?.trim(),
    allowLeader: namesLeader(words.target),
  }),
)

/**
 * The sign is optional here, unlike in `gainPower`.
 */
export const givePower = matcher(
  'modifyPower',
  0.8,
  phrase`${GIVE} (?<delta>(?:[-+−–] ?)?\d{3,5}) ?power${DURATION_OPT}`,
  (words) => ({
    ...givenTo(words),
    delta: toSigned(words.delta!),
    ...lasting(words.duration),
    subtype: words.subtype?.trim(),
    allowLeader: namesLeader(words.target),
    leaderOnly: namesOnlyLeader(words.target),
  }),
)

/**
 * Yields an absolute `setTo` instead of a `delta`. A value of 0 survives, because `omitUndefined`
 * removes nothing but `undefined`. Without a stated duration, "this turn" is assumed.
 */
export const setPowerTo = matcher(
  'modifyPower',
  0.85,
  phrase`set the power of ${UP_TO}${NUM} (?:of )?${WHOSE_OPT}${SUBTYPE_OPT}${TARGET} to (?<power>\d+)${DURATION_OPT}`,
  (words, clause) => ({
    targetSide: anySideOf(words.whose),
    upTo: wordToNum(words.n),
    setTo: Number(words.power),
    ...lasting(words.duration ?? 'this turn'),
    subtype: words.subtype?.trim(),
    allowLeader: namesLeader(clause.words),
    leaderOnly: namesOnlyLeader(clause.words),
  }),
)

/**
 * Tests `subject` rather than `target`, because "this Character" fills no `target`.
 */
export const gainPower = matcher(
  'modifyPower',
  0.8,
  phrase`(?:${SUBJECT} )?(?:gains?|gets?) ${SIGNED_POWER}${DURATION_OPT}`,
  (words) => ({
    ...subjectOf(words),
    delta: toSigned(words.delta!),
    ...lasting(words.duration),
    subtype: words.subtype?.trim(),
    allowLeader: namesLeader(words.subject),
    leaderOnly: namesLeader(words.subject) && !namesCharacter(words.subject),
  }),
)

/**
 * The keys are lower case to match the lookup in `grantKeyword`. A keyword added to that pattern
 * needs an entry here too: the `!` hides a missing one, and the step would lose its `keyword`
 * field.
 */
const KEYWORDS: Record<string, Keyword> = {
  rush: 'Rush',
  blocker: 'Blocker',
  banish: 'Banish',
  'double attack': 'Double Attack',
}

export const grantKeyword = matcher(
  'grantKeyword',
  0.85,
  phrase`(?:${PLAIN_SUBJECT} )?(?:gains?|gets?) \[?(?<keyword>Rush|Blocker|Banish|Double Attack)\b\]?${DURATION_OPT}`,
  (words) => ({
    ...subjectOf(words),
    keyword: KEYWORDS[words.keyword!.toLowerCase()]!,
    ...lasting(words.duration),
    leaderOnly: namesOnlyLeader(words.subject),
  }),
)

/** Matches wordings that the other power matchers reject, such as "your Leader or Character cards". */
export const setPower = matcher(
  'setPower',
  0.65,
  phrase`(?:give ${UP_TO}${NUM} of )?(?<whose>${YOUR_OPPONENTS}|your) (?:Leader|Character)[^.]${GAP}(?<delta>[-+−] ?\d{3,5}) ?power(?: (?<duration>for this turn|until[^.]*))?`,
  ({ n, whose, delta, duration = 'this turn' }, { words }) => ({
    upTo: wordToNum(n),
    targetSide: sideOf(whose),
    delta: toSigned(delta!),
    duration: duration.trim(),
    leaderOnly: namesOnlyLeader(words),
  }),
)

/**
 * The duration is 'thisBattle' only if the clause says "during this battle", and 'thisTurn'
 * otherwise.
 */
export const copyPower = matcher(
  'copyPower',
  0.8,
  phrase`becomes the same as (?:the )?selected Character'?s? (?:base )?power`,
  (_, { words }) => ({
    targetSide: 'opponent',
    useBasePower: /this Character'?s? base power/i.test(words),
    duration: /during this battle/i.test(words) ? 'thisBattle' : 'thisTurn',
  }),
)
