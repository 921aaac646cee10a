/*
 * Turns clauses that play cards from the trash, or add them from there to the hand, into step
 * fields; some of the patterns also accept the hand as the source. Each matcher captures words by
 * name, and small helpers turn these words into a card filter and the state in which a played card
 * enters. `omitUndefined` wraps each filter, so a limit that the text doesn't mention can simply
 * be passed on as undefined. Two matchers return undefined when the clause has no limit of the
 * kind they handle, which leaves it to a plainer matcher.
 */
import { endOf, matcher, omitUndefined } from '@/lib/simulator/effect-text/matcher'
import {
  COLOR,
  COST_OPT,
  FACE_UP,
  GAP,
  listNames,
  NAME,
  NAMES,
  NUM,
  phrase,
  SUBTYPE_OPT,
  THE_OWNERS,
  TWO_OR_MORE_NAMES,
  TYPE,
  toNumber,
  UP_TO,
  unwrap,
  type Words,
  wordToNum,
} from '@/lib/simulator/effect-text/phrases'
import type { CardColor, CardState, CardType, TargetFilter } from '@/lib/simulator/effect-text/steps'

/**
 * The leading space is inside the optional group, so a pattern must put this directly after the
 * preceding word, without a space of its own.
 */
const STATE_OPT = '(?: (?<state>rested|active))?'

/**
 * Derives both fields from the same word, so they can't disagree: "Rested" gives `enterState`
 * 'rested' and `rested` true, while "active" and a missing word, which becomes 'default', both
 * give false.
 */
function enteringAs(state: string | undefined) {
  const enterState = (state?.toLowerCase() ?? 'default') as CardState | 'default'
  return { enterState, rested: enterState === 'rested' }
}

/**
 * Lowercasing lets "Character" in the text equal the filter's 'character'. Without a type in the
 * clause, the result is undefined and the filter has no `cardType`.
 */
const typeOf = (words: Words) => words.cardType?.toLowerCase() as CardType | undefined
const colorOf = (words: Words) => words.color?.toLowerCase() as CardColor | undefined

/**
 * Fills the list and the single field together: `excludeName` repeats the first name of
 * `excludeNames`, so with several names the single field covers only one of them.
 */
function excluding(names: string | undefined): Pick<TargetFilter, 'excludeName' | 'excludeNames'> {
  // The empty object adds no keys when it is spread into a filter.
  if (names === undefined) return {}
  const excludeNames = listNames(names)
  return { excludeNames, excludeName: excludeNames[0] }
}

const ANY_WORDS = `.${GAP}`

/**
 * The two descriptions become two selections in the order of the text. `resolution` pairs the card
 * played first with 'active' and the other with the captured word, so "play the other card rested"
 * gives ['active', 'rested'].
 */
export const multiRecruit = matcher(
  'multiRecruit',
  0.9,
  phrase`choose up to (?<n1>\d+) (?<first>${ANY_WORDS}) and up to (?<n2>\d+) (?<second>${ANY_WORDS}) from your trash ?[;.] ?play \d+ card\b[^.;]${GAP} and play the other card (?<state>rested|active)\b`,
  ({ n1, first, n2, second, state }) => ({
    selections: [
      { upTo: wordToNum(n1), filter: readRecruit(first!), source: 'trash' },
      { upTo: wordToNum(n2), filter: readRecruit(second!), source: 'trash' },
    ],
    resolution: ['active', state!.toLowerCase() as CardState],
  }),
)

/**
 * Reads one of the descriptions captured by `multiRecruit`. Only "cost of N or less" sets a limit:
 * "Character card with a cost of 4 or less" gives `maxCost` 4, and another cost wording adds
 * nothing.
 */
function readRecruit(words: string): TargetFilter {
  // Character is the fallback, so a description that names no type is also read as a Character.
  const cardType = /\bevent card/i.test(words) ? 'event' : /\bstage card/i.test(words) ? 'stage' : 'character'
  return omitUndefined<TargetFilter>({
    cardType,
    maxCost: toNumber(/cost of (\d+) or less/i.exec(words)?.[1]),
  })
}

/**
 * The keyword may hold only letters and spaces, so "[On K.O.]" is rejected because of its dots.
 * The bounded repetitions limit how far the pattern can backtrack on long texts.
 */
export const playKeywordFromTrash = matcher(
  'playFromTrash',
  0.85,
  phrase`play ${UP_TO}${NUM} ${TYPE} cards? ${COST_OPT}and a \[?(?<keyword>[a-z][a-z ]{0,40}?)\]?(?: other than \[?(?<name>[^\]]{1,80}?)\]?)? from your trash${STATE_OPT}`,
  (words) => ({
    upTo: wordToNum(words.n),
    filter: omitUndefined<TargetFilter>({
      cardType: typeOf(words),
      maxCost: toNumber(words.maxCost),
      requiresKeyword: words.keyword!.trim(),
      excludeName: words.name?.trim(),
    }),
    ...enteringAs(words.state),
  }),
)

/**
 * A subtype lowers the confidence from 0.9 to 0.8. The result's own `confidence` is set in both
 * cases.
 */
export const playFromTrash = matcher(
  'playFromTrash',
  0.9,
  phrase`play ${UP_TO}${NUM} (?:of your )?${SUBTYPE_OPT}${TYPE} (?:cards? )?${COST_OPT}(?:other than (?<name>${NAME}) )?from (?:your )?trash${STATE_OPT}`,
  (words) => ({
    upTo: wordToNum(words.n),
    filter: omitUndefined<TargetFilter>({
      cardType: typeOf(words),
      maxCost: toNumber(words.maxCost),
      subtype: words.subtype?.trim(),
      excludeName: unwrap(words.name),
    }),
    ...enteringAs(words.state),
    confidence: words.subtype === undefined ? 0.9 : 0.8,
  }),
)

/** An exact cost sets both `minCost` and `maxCost`. */
export const playNamedFromTrash = matcher(
  'playFromTrash',
  0.85,
  phrase`play ${UP_TO}${NUM} (?<names>${TWO_OR_MORE_NAMES}) (?:Character (?:cards? )?)?(?:with (?:a )?cost (?:of )?(?<cost>\d+) (?<orLess>or less )?)?from (?:your )?(?<zone>hand or trash|trash or hand|hand|trash)${STATE_OPT}`,
  ({ n, names, cost, orLess, zone, state }) => ({
    upTo: wordToNum(n),
    filter: omitUndefined<TargetFilter>({
      orNames: listNames(names!),
      maxCost: toNumber(cost),
      minCost: orLess === undefined ? toNumber(cost) : undefined,
    }),
    source: / or /i.test(zone!) ? 'handOrTrash' : (zone!.toLowerCase() as 'hand' | 'trash'),
    ...enteringAs(state),
  }),
)

export const addFilteredFromTrash = matcher(
  'addCardFromTrashToHand',
  0.8,
  phrase`add ${UP_TO}${NUM} (?:(?<traits>${TWO_OR_MORE_NAMES}) type )?(?:${COLOR} )?(?:${TYPE} (?:cards? )?)?(?:with (?:a )?cost (?:of )?(?<cost>\d+) (?:or (?<bound>less|more)|to (?<most>\d+)) )?(?:other than (?<excluded>${NAMES}) )?from your trash to your hand`,
  (words) => {
    const { n, traits, cost, bound, most, excluded } = words
    // Without any of these, the clause is left to `addFromTrash`
    if (!traits && !words.color && !cost && !excluded) return undefined
    // "2 to 5" has no bound word, so 2 becomes `minCost` and `most` gives `maxCost` 5. "8 or more"
    // sets only `minCost` 8, and "3 or less" only `maxCost` 3.
    const isMost = bound?.toLowerCase() === 'less'
    return {
      upTo: wordToNum(n),
      filter: omitUndefined<TargetFilter>({
        cardType: typeOf(words),
        color: colorOf(words),
        subtypeAny: traits === undefined ? undefined : listNames(traits),
        minCost: isMost ? undefined : toNumber(cost),
        maxCost: isMost ? toNumber(cost) : toNumber(most),
        ...excluding(excluded),
      }),
    }
  },
)

/**
 * Matches plays from the trash or the hand, but only if the clause limits the colour, the trait or the cost.
 */
export const playFilteredFromTrash = matcher(
  'playFromTrash',
  0.82,
  phrase`play ${UP_TO}${NUM} (?:${COLOR} )?${TYPE} (?:cards? )?(?:with (?:a )?type including (?<trait>"[^"']+"|'[^"']+') (?:and )?)?(?:(?:with )?(?:a )?cost (?:of )?(?<cost>\d+) (?:or (?<bound>less|more) )?)?(?:other than (?<name>${NAME}) )?from (?:your )?(?<zone>trash|hand)${STATE_OPT}`,
  (words) => {
    const { n, trait, cost, bound, name, zone, state } = words
    // These are captured strings, not numbers, so a cost of "0" is truthy and still counts as a
    // limit. An excluded name alone isn't enough. "Play up to 1 Event card from your hand" is
    // declined here and ends up as `playFromHand`.
    if (!words.color && !trait && !cost) return undefined
    // The computed key sets just one side of the cost: `minCost` for "or more", and `maxCost` for
    // "or less" or a cost without a bound.
    return {
      upTo: wordToNum(n),
      filter: omitUndefined<TargetFilter>({
        cardType: typeOf(words),
        color: colorOf(words),
        subtype: unwrap(trait),
        [bound?.toLowerCase() === 'more' ? 'minCost' : 'maxCost']: toNumber(cost),
        excludeName: unwrap(name),
      }),
      source: zone!.toLowerCase() as 'hand' | 'trash',
      ...enteringAs(state),
    }
  },
)

/**
 * Here "other than" comes before the cost, while `addFilteredFromTrash` expects it after the cost.
 * A subtype lowers the confidence from 0.85 to 0.75.
 */
export const addFromTrash = matcher(
  'addCardFromTrashToHand',
  0.85,
  phrase`add ${UP_TO}${NUM} ${SUBTYPE_OPT}(?:${TYPE} )?cards? (?:other than (?<excluded>${NAMES}) )?${COST_OPT}from your trash to your hand`,
  (words) => ({
    upTo: wordToNum(words.n),
    filter: omitUndefined<TargetFilter>({
      cardType: typeOf(words),
      maxCost: toNumber(words.maxCost),
      subtype: words.subtype?.trim(),
      ...excluding(words.excluded),
    }),
    confidence: words.subtype === undefined ? 0.85 : 0.75,
  }),
)

/**
 * One step holds both outcomes, playing the card or adding it to Life, and `lifePosition` applies
 * only to the second. The pattern itself demands a Character, so the type is fixed and not
 * captured.
 */
export const selectFromTrashPlayOrLife = matcher(
  'selectFromTrashPlayOrLife',
  0.85,
  phrase`(?:select|choose|add) ${UP_TO}${NUM} ${SUBTYPE_OPT}Character (?:cards? )?${COST_OPT}from your trash and play (?:it|them) or add (?:it|them) to the (?<end>top|bottom) of (?:your|${THE_OWNERS}) Life cards? ${FACE_UP}`,
  ({ n, subtype, maxCost, end }) => ({
    upTo: wordToNum(n),
    filter: omitUndefined<TargetFilter>({
      cardType: 'character',
      maxCost: toNumber(maxCost),
      subtype: subtype?.trim(),
    }),
    lifePosition: endOf(end),
    confidence: subtype === undefined ? 0.85 : 0.8,
  }),
)
