/*
 * Turns clauses that send cards back to a hand or a deck into step fields. Each matcher pairs a
 * pattern, built from shared word fragments, with a function that gets the pattern's named groups
 * and returns the fields. The first two must match the whole clause and target the card itself,
 * while the others read a count, an owner and an optional limit. The deck matchers for chosen
 * Characters leave that limit to `readCost` or `extractCostPowerFilter` and spread the result into
 * the filter or the step.
 */
import {
  anySideOf,
  eitherEndOf,
  endOf,
  isOpponents,
  matcher,
  omitUndefined,
} from '@/lib/simulator/effect-text/matcher'
import {
  ITS_OWNERS,
  NUM,
  NUM_BUT_AN,
  phrase,
  THE_OWNERS,
  TRAIT,
  toNumber,
  UP_TO,
  unwrap,
  type Words,
  wordToNum,
  YOUR_OPPONENTS,
} from '@/lib/simulator/effect-text/phrases'
import type { CostOrPowerBound, TargetFilter } from '@/lib/simulator/effect-text/steps'

/**
 * The `leader` group is set only by the word "Leader", so for a Character it is undefined, and
 * `leaderOnly` becomes undefined instead of false.
 */
const THIS_CARD = 'this (?:Character|(?<leader>Leader))'
const OF_WHOSE = `(?: of (?<whose>${YOUR_OPPONENTS}|your))?`
const OWNERS = `(?:${ITS_OWNERS}|${THE_OWNERS}|${YOUR_OPPONENTS}|your)`

export const returnThisCardToHand = matcher(
  'bounceToHand',
  0.92,
  phrase`^return ${THIS_CARD} to (?:${ITS_OWNERS}|your) hand\.?$`,
  ({ leader }) => ({ upTo: 1, targetSide: 'owner', selfOnly: true, leaderOnly: leader ? true : undefined }),
)

export const returnThisCardToDeck = matcher(
  'returnToDeck',
  0.92,
  phrase`^(?:place|put|return) ${THIS_CARD} (?:at|on|to) the (?<end>top|bottom) of (?:${ITS_OWNERS}|${THE_OWNERS}|your) deck\.?$`,
  ({ leader, end }) => ({
    upTo: 1,
    targetSide: 'owner',
    destination: endOf(end),
    selfOnly: true,
    leaderOnly: leader ? true : undefined,
  }),
)

/** Here, a cost without "or less" or "or more" is exact. */
export const bounceToHand = matcher(
  'bounceToHand',
  0.85,
  phrase`return ${UP_TO}${NUM}${OF_WHOSE} (?:${TRAIT} type )?Characters?(?<others> other than this (?:Character|card))?(?: with (?:a )?cost (?:of )?(?<cost>\d+)(?: or (?<bound>less|more))?)? to (?<hand>${OWNERS}) hand`,
  ({ n, whose, trait, others, cost, bound, hand }) => ({
    upTo: wordToNum(n),
    maxCost: bound?.toLowerCase() === 'more' ? undefined : toNumber(cost),
    minCost: bound?.toLowerCase() === 'less' ? undefined : toNumber(cost),
    subtype: unwrap(trait),
    excludeSelf: others ? true : undefined,
    targetSide: whose === undefined && isOpponents(hand) ? 'opponent' : anySideOf(whose),
  }),
)

export const bottomDeck = matcher(
  'bottomDeck',
  0.86,
  phrase`(?:place|put) ${UP_TO}${NUM_BUT_AN}${OF_WHOSE} Characters?(?: cards?)?(?: with (?:a )?(?<base>base )?cost of (?<cost>\d+)(?: or (?<bound>less|more))?)? (?:at|on|to) the bottom of ${OWNERS} deck`,
  ({ n, whose, base, cost, bound }) => ({
    upTo: wordToNum(n),
    targetSide: anySideOf(whose),
    filter: omitUndefined<TargetFilter>({
      cardType: 'character',
      ...readCost(toNumber(cost), bound, !!base),
    }),
  }),
)

/**
 * Unlike in `bounceToHand`, a plain cost without a bound is an upper limit: "cost of 3" and "cost
 * of 3 or less" both give `maxCost` 3, while "cost of 4 or More" gives `minCost` 4.
 */
function readCost(cost: number | undefined, bound: string | undefined, isBase: boolean): TargetFilter {
  if (bound?.toLowerCase() === 'more') return { minCost: cost }
  if (!isBase) return { maxCost: cost }
  return bound ? { baseCost: cost, maxCost: cost } : { baseCost: cost }
}

/**
 * Each of the three wordings has group names of its own, so at most one bound and one number are
 * set. `String.raw` keeps the backslash of `\d`, which a plain template would drop.
 */
const COST_OR_POWER_OPT = String.raw`(?: (?:cards? )?(?:with (?:a )?)?(?:cost of (?<cost>\d+) or (?<costBound>less|more)|power of (?<powerOf>\d+) or (?<powerOfBound>less|more)|(?<power>\d+) power or (?<powerBound>less|more)))?`

export const returnToDeck = matcher(
  'returnToDeck',
  0.85,
  phrase`(?:place|put|return) ${UP_TO}${NUM}${OF_WHOSE} Characters?${COST_OR_POWER_OPT} (?:at|on|to) the (?<end>top or bottom|bottom or top|top|bottom) of ${OWNERS} deck`,
  (words) => ({
    upTo: wordToNum(words.n),
    ...extractCostPowerFilter(words),
    targetSide: anySideOf(words.whose),
    destination: eitherEndOf(words.end),
  }),
)

function extractCostPowerFilter(words: Words): CostOrPowerBound {
  // At most one bound is defined. Without a limit in the text, the empty string makes this false,
  // and both maximums come out undefined.
  const isMore = /more/i.test(words.costBound ?? words.powerOfBound ?? words.powerBound ?? '')
  const cost = toNumber(words.cost)
  const power = toNumber(words.powerOf ?? words.power)
  // One flag serves cost and power, because the pattern can't capture both: "5000 power or more"
  // gives `minPower` 5000 and leaves `minCost` undefined.
  return isMore ? { minCost: cost, minPower: power } : { maxCost: cost, maxPower: power }
}
