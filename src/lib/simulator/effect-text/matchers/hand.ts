/*
 * Recognises clauses that trash, play or activate cards from a hand, and a card that plays itself.
 * Qualifiers such as type, cost and trait are optional groups. Those that are absent come out as
 * `undefined`, and `matcher` then leaves them out of the step.
 */
import { matcher, omitUndefined } from '@/lib/simulator/effect-text/matcher'
import {
  NAME,
  NUM,
  phrase,
  TRAIT,
  toNumber,
  UP_TO,
  unwrap,
  wordToNum,
  YOUR_OPPONENTS,
} from '@/lib/simulator/effect-text/phrases'
import type { TargetFilter } from '@/lib/simulator/effect-text/steps'

/**
 * The side depends on whether the group `opponent` took part in the match; the last pattern
 * doesn't have it. "Discard 2 cards from your hand" gives `n` 2 and 'your'.
 */
export const trashFromHand = matcher(
  'trashFromHand',
  0.85,
  [
    phrase`your (?<opponent>opponent) (?:trash(?:es)?|discards?) ${UP_TO}${NUM} cards? from (?:their|his|her) hand`,
    phrase`\b(?:trash|discard) ${UP_TO}${NUM} cards? from (?<opponent>${YOUR_OPPONENTS}) hand`,
    phrase`\b(?:trash|discard) ${UP_TO}${NUM} cards? from your hand`,
  ],
  ({ n, opponent }) => ({ n: wordToNum(n), targetSide: opponent ? 'opponent' : 'your' }),
)

const BRACED = String.raw`\{[^{}]+\}`

/**
 * The qualifiers must appear in the order of the pattern, just before "from your hand". "Play up
 * to 1 {A} or {B} type Character card with a cost of 3 or less from your hand" fills `subtypeAny`
 * with both names and leaves out `subtype`.
 */
export const playFromHand = matcher(
  'playFromHand',
  0.85,
  phrase`\bplay ${UP_TO}${NUM} (?:(?:(?<first>${BRACED}) or (?<second>${BRACED})|${TRAIT}) type )?(?<type>Character|Event|Stage) cards?(?: with (?:a )?cost (?:of )?(?<maxCost>\d+) or less)?(?: with (?<maxPower>\d+) power or less)?(?<trigger> (?:and|with) (?:a )?\[Trigger\])?(?: other than (?<name>${NAME}))? from your hand`,
  ({ n, first, second, trait, type, maxCost, maxPower, trigger, name }) => ({
    upTo: wordToNum(n),
    maxCost: toNumber(maxCost),
    maxPower: toNumber(maxPower),
    subtype: unwrap(trait),
    subtypeAny: first && second ? [unwrap(first)!, unwrap(second)!] : undefined,
    cardType: type!.toLowerCase() === 'character' ? 'character' : 'any',
    hasTrigger: trigger ? true : undefined,
    excludeName: unwrap(name),
  }),
)

export const activateEventFromHand = matcher(
  'activateEventFromHand',
  0.85,
  phrase`\bactivate ${UP_TO}${NUM} (?:(?<trait>${BRACED}|${NAME}) type )?Event(?: cards?)?(?: with (?:a )?(?<base>base )?cost (?:of )?(?<maxCost>\d+) or less)? from (?:your )?hand`,
  ({ n, trait, base, maxCost }) => ({
    upTo: wordToNum(n),
    filter: omitUndefined<TargetFilter>({
      cardType: 'event',
      subtype: unwrap(trait),
      maxCost: toNumber(maxCost),
    }),
    costScope: base ? 'base' : 'current',
  }),
)

/**
 * "Rested" may stand anywhere in the clause, so it's searched for in `words` rather than captured.
 */
export const playThisCard = matcher(
  'playThisCard',
  0.9,
  phrase`\bplay this (?:card|Character)\b`,
  (_, { words }) => ({
    source: 'trigger',
    destination: 'characterArea',
    state: /\brested\b/i.test(words) ? 'rested' : 'active',
  }),
)
