/*
 * Recognises clauses that draw, look at, search, trash or play cards from a deck, and turns each
 * into a step. `deckLook` and `searchDeckToHand` overlap: the first gives up a clause that adds
 * cards to the hand, and the second accepts only such clauses. The search needs the look and the
 * reveal in the same clause, which is how `foldSearchSequence` joins them.
 */
import { matcher, omitUndefined, sideOf } from '@/lib/simulator/effect-text/matcher'
import {
  GAP,
  listNames,
  NAMES,
  NUM,
  NUM_BUT_AN,
  phrase,
  THE_OPPONENTS,
  TRAIT,
  TYPE,
  toNumber,
  UP_TO,
  unwrap,
  wordToNum,
  YOUR_OPPONENTS,
} from '@/lib/simulator/effect-text/phrases'
import type { CardType, TargetFilter } from '@/lib/simulator/effect-text/steps'

export const drawCards = matcher('drawCards', 0.95, phrase`draw ${NUM_BUT_AN} cards?`, ({ n }) => ({
  n: wordToNum(n),
}))

const ADD_TO_HAND = phrase`add (?:it|them) to your hand`

export const deckLook = matcher(
  'deckLook',
  0.85,
  phrase`(?<verb>look at|reveal) (?:the top )?${NUM_BUT_AN} cards? (?:of|from the top of) your deck`,
  ({ verb, n }, { words }) => {
    // A clause that also adds cards to the hand is a search
    if (ADD_TO_HAND.test(words)) return undefined
    return { n: wordToNum(n), mode: /reveal/i.test(verb!) ? 'reveal' : 'look' }
  },
)

/**
 * A bare alternation, so each use has to wrap it in a group.
 */
const LOOK_COUNT = String.raw`\d+|one|two|three|four|five|six|seven`
const SEARCH = phrase`look at (?:(?<n>${LOOK_COUNT}) cards? from the top of your deck|the top (?<top>${LOOK_COUNT}) cards? of your deck)`
const REVEALED = phrase`reveal ${UP_TO}${NUM} (?<card>.${GAP}) (?:and )?add (?:it|them) to your hand`
/**
 * Applied to the text that `REVEALED` captures as `card`. A trait that `TRAIT` doesn't match, such
 * as one without braces, lands in `bare`.
 */
const REVEALED_CARD = phrase`^(?:(?:${TRAIT}|(?<bare>[a-z]{2}[a-z0-9' -]*?)) type )?(?:${TYPE} )?cards?\b`
const EXCLUDED = phrase`other than (?<names>${NAMES})`
/**
 * Stays a string because `matchAll` needs a pattern with the `g` flag.
 */
const OR_NAMES = String.raw`or up to (?:\d+|one|two|three) (${NAMES})`

/**
 * "Look at 5 cards from the top of your deck; reveal up to 1 {A} type Character card with a cost
 * of 4 or less and add it to your hand" gives `lookAt` 5, `addUpTo` 1 and a filter for Characters
 * of type A with `maxCost` 4.
 */
export const searchDeckToHand = matcher('searchDeckToHand', 0.8, SEARCH, ({ n, top }, { words }) => {
  const revealed = REVEALED.exec(words)?.groups
  if (!revealed) return undefined
  const { trait, bare, cardType } = REVEALED_CARD.exec(revealed.card!)?.groups ?? {}
  const subtype = unwrap(trait) ?? bare?.trim()
  const excluded = EXCLUDED.exec(words)?.groups?.names
  const excludeNames = excluded === undefined ? undefined : listNames(excluded)
  const orNames = Array.from(words.matchAll(new RegExp(OR_NAMES, 'gi')), ([, names]) =>
    listNames(names!),
  ).flat()
  // `matcher` drops `undefined` fields at the top level only, so the nested filter needs its own
  // `omitUndefined`.
  return {
    lookAt: wordToNum(n ?? top),
    addUpTo: wordToNum(revealed.n),
    filter: omitUndefined<TargetFilter>({
      cardType: cardType?.toLowerCase() as CardType | undefined,
      subtype,
      maxCost: toNumber(/cost (?:of )?(\d+) or less/i.exec(words)?.[1]),
      minCost: toNumber(/cost (?:of )?(\d+) or more/i.exec(words)?.[1]),
      excludeNames,
      excludeName: excludeNames?.[0],
      orNames: orNames.length > 0 ? orNames : undefined,
    }),
    restDestination: /trash the rest/i.test(words) ? 'shuffle' : 'bottom',
    confidence: subtype === undefined ? 0.8 : 0.78,
  }
})

/**
 * Contains the group `n` itself, so a pattern should include it just once.
 */
const TRASH_COUNT = String.raw`(?<n>\d+|one|a|two|three|five)`

/**
 * Matches even if "place" moves the cards somewhere other than the trash: the words after "deck" aren't
 * checked.
 */
export const deckTopToTrash = matcher(
  'deckTopToTrash',
  0.85,
  [
    phrase`(?:trash|place|put) (?:the top )?${TRASH_COUNT} cards? (?:of|from the top of) (?<whose>${YOUR_OPPONENTS}|your|their|${THE_OPPONENTS}) deck`,
    phrase`(?<whose>opponent) trash(?:es)? (?:the top )?${TRASH_COUNT} cards? (?:of|from the top of) (?:their|the|${YOUR_OPPONENTS}) deck`,
  ],
  ({ n, whose }) => ({ n: wordToNum(n), targetSide: /their/i.test(whose!) ? 'opponent' : sideOf(whose) }),
)

export const revealAndPlay = matcher(
  'revealAndPlay',
  0.8,
  phrase`reveal (?:the top|${NUM_BUT_AN}) cards? of your deck[.,; ]+if it is (?:an? )?(?:\{[^{}]+\} (?:type )?)?(?<type>Character|Event|Stage|card)(?: card)?(?: with (?:a )?cost (?:of )?(?<maxCost>\d+) or less)?[^,]${GAP},? ?play it`,
  ({ n, type, maxCost }) => {
    // The plain word "card" names no type, so it becomes 'any' below.
    const cardType = type!.toLowerCase()
    return {
      n: wordToNum(n),
      cardType: cardType === 'card' ? 'any' : (cardType as CardType),
      maxCost: toNumber(maxCost),
    }
  },
)
