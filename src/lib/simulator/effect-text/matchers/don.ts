/*
 * Recognises clauses that give, add, rest, return or reactivate DON!! cards, and turns each into a
 * step. Most patterns yield just a count. The two matchers at the end also work out when the
 * effect happens or who receives the cards, and they assemble their patterns from shared fragments
 * whose named groups `read` picks up.
 */
import { isOpponents, matcher, sideOf } from '@/lib/simulator/effect-text/matcher'
import {
  ANY_OPPONENT,
  DON,
  GAP,
  NUM,
  NUM_BUT_AN,
  phrase,
  toNumber,
  UP_TO,
  wordToNum,
  YOUR_OPPONENTS,
} from '@/lib/simulator/effect-text/phrases'

export const giveRestedDon = matcher(
  'giveRestedDon',
  0.85,
  phrase`give ${UP_TO}(?<n>\d+|one|a) rested ${DON}`,
  ({ n }) => ({ upTo: wordToNum(n) }),
)

/**
 * The state is 'rested' only if that word directly follows "deck"; otherwise the cards arrive
 * active.
 */
export const attachDon = matcher(
  'attachDon',
  0.85,
  phrase`(?:add|set up) ${UP_TO}${NUM_BUT_AN} ${DON} cards? from your ${DON} deck(?<rested> rested)?`,
  ({ n, rested }) => ({ n: wordToNum(n), state: rested ? 'rested' : 'active' }),
)

export const restDon = matcher('restDon', 0.9, phrase`rest ${NUM_BUT_AN} (?:of your )?${DON}`, ({ n }) => ({
  n: wordToNum(n),
}))

export const returnDon = matcher(
  'returnDon',
  0.85,
  phrase`return ${NUM_BUT_AN} ${DON} cards?.${GAP} to your ${DON} deck`,
  ({ n }) => ({ n: wordToNum(n) }),
)

/** Matches the printed cost "DON!! −2" if the clause contains nothing else. */
export const donCost = matcher('returnDon', 0.9, phrase`^${DON} ?[-−–] ?(?<n>\d+)\.?$`, ({ n }) => ({
  n: toNumber(n)!,
}))

export const setActiveDon = matcher(
  'setActiveDon',
  0.82,
  phrase`(?:set|make) ${UP_TO}${NUM_BUT_AN} (?:of your )?${DON}(?: cards?)? (?:as )?active`,
  ({ n }) => ({ n: wordToNum(n), targetSide: 'owner' }),
)

const LATER = `(?:at the (?:start|end) of (?:${YOUR_OPPONENTS}|their) next (?:turn|main phase)|during ${YOUR_OPPONENTS} next (?:refresh phase|main phase))`
const THEIR_DON = `of (?:their|${YOUR_OPPONENTS}) (?:active )?${DON}`
/**
 * Has no group of its own, so that each use can name the count: `n` for cards to rest, `kept` for
 * cards that don't become active.
 */
const SMALL_COUNT = String.raw`\d+|one|a|two|three`

/**
 * The timing may come before or after the action, hence two patterns. "Rests 1 of their DON!!
 * cards at the start of your opponent's next main phase" matches the second and gives `n` 1 and
 * 'opponentNextMainPhase'.
 */
export const delayedRestOpponentDon = matcher(
  'delayedRestOpponentDon',
  0.78,
  [
    phrase`${LATER}[^,]${GAP},? ?(?:(?:your opponent )?rests? (?:(?<n>${SMALL_COUNT}) ${THEIR_DON})?|(?<kept>${SMALL_COUNT}) ${THEIR_DON} (?:cards? )?(?:do|does) not become active)`,
    phrase`rests? (?<n>${SMALL_COUNT}) ${THEIR_DON} (?:cards? )?${LATER}`,
  ],
  ({ n, kept }, { words }) => ({
    n: wordToNum(n ?? kept),
    when: /refresh/i.test(words)
      ? 'opponentNextRefresh'
      : /main phase/i.test(words)
        ? 'opponentNextMainPhase'
        : 'opponentNextEndPhase',
  }),
)

const ITS_OWNER = "its owner(?:['’‘]s)?"
const OR_CHARACTER = `(?<either> or (?:1 of )?(?:${ANY_OPPONENT}|your|their) Characters?)?`
/**
 * Brings in the groups `whose`, `type` and `either`, so a pattern that includes it can't define
 * these again.
 */
const RECEIVER = `(?:1 of )?(?<whose>${ANY_OPPONENT}|your|${ITS_OWNER}|their) (?<type>Character|Leader)s?${OR_CHARACTER}`

export const giveOpponentDon = matcher(
  'giveOpponentDon',
  0.85,
  [
    phrase`give ${UP_TO}${NUM} ${DON} cards? from (?<source>${ANY_OPPONENT}|your|${ITS_OWNER}) cost area to ${RECEIVER}`,
    phrase`give ${UP_TO}${NUM} of (?<source>${ANY_OPPONENT}|your) (?<rested>rested) ${DON} cards? to ${RECEIVER}`,
  ],
  ({ n, source, rested, whose, type, either }) => {
    // "its owner" and "their" refer to the side that gives the DON!!
    const givingSide = source!.toLowerCase() === 'your' ? 'owner' : 'opponent'
    // For "from your opponent's cost area to 1 of their Characters", `sideOf` would turn "their"
    // into 'owner'. `isNamed` is false there, so the giving side, 'opponent', is used.
    const isNamed = isOpponents(whose) || whose!.toLowerCase() === 'your'
    return {
      upTo: wordToNum(n),
      sourceArea: rested ? 'restedDon' : 'costArea',
      targetSide: isNamed ? sideOf(whose) : givingSide,
      targetCategory: either ? 'either' : type!.toLowerCase() === 'leader' ? 'leader' : 'character',
    }
  },
)
