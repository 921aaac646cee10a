/*
 * Recognises clauses that rest cards, set them active or stop them from becoming active, and turns
 * each into a step. Wordings about the card itself have their own matchers with a fixed limit of
 * 1, while the others read a count and a side. Nested filters go through `omitUndefined` here,
 * since `matcher` cleans only the step's own fields.
 */
import { anySideOf, isOpponents, matcher, omitUndefined, sideOf } from '@/lib/simulator/effect-text/matcher'
import {
  ANY_OPPONENT,
  DON,
  GAP,
  NUM,
  NUM_BUT_AN,
  POSSESSOR_OPT,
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
 * The 'rest' steps call the player's side 'your', where `sideOf` would return 'owner'.
 */
const restSideOf = (whose: string | undefined) => (isOpponents(whose) ? 'opponent' : 'your')

/** Doesn't match "rest 2 of your DON!! cards", which has its own matcher. */
export const restCounted = matcher(
  'rest',
  0.82,
  phrase`\brest ${UP_TO}${NUM_BUT_AN} of (?<whose>${YOUR_OPPONENTS}|your(?! ${DON}))(?<leader> Leader\b(?! ?or ?Character))?`,
  ({ n, whose, leader }) => ({
    targetSide: restSideOf(whose),
    upTo: wordToNum(n),
    leaderOnly: leader ? true : undefined,
  }),
)

/**
 * Anchored at both ends, so that it accepts the bare instruction and nothing longer. There's no
 * count in this wording, hence the fixed `upTo`.
 */
export const restLeader = matcher(
  'rest',
  0.9,
  phrase`^rest (?<whose>${YOUR_OPPONENTS}|your) Leader\.?$`,
  ({ whose }) => ({ targetSide: restSideOf(whose), upTo: 1, leaderOnly: true }),
)

/** Matches "Rest this Character", which is usually the cost of an effect. */
export const restThisCard = matcher(
  'rest',
  0.9,
  phrase`^rest this (?:Character|(?<leader>Leader))\.?$`,
  ({ leader }) => ({
    targetSide: 'your',
    upTo: 1,
    selfOnly: true,
    leaderOnly: leader ? true : undefined,
    optional: false,
  }),
)

/**
 * The word "base" is optional, so "cost of 4 or less" and "base cost of 4 or less" both give
 * `maxBaseCost` 4.
 */
export const setCharactersActive = matcher(
  'setActiveCharacter',
  0.82,
  phrase`(?:set|make) ${UP_TO}${NUM_BUT_AN} of (?<whose>${YOUR_OPPONENTS}|your) (?:${TRAIT} type )?Characters?(?: cards?)?(?: with (?:a )?(?:base )?cost of (?<maxCost>\d+) or less)? (?:as )?active`,
  ({ n, whose, trait, maxCost }) => ({
    upTo: wordToNum(n),
    targetSide: sideOf(whose),
    maxBaseCost: toNumber(maxCost),
    subtype: unwrap(trait),
  }),
)

export const setThisCardActive = matcher(
  'setActiveCharacter',
  0.88,
  phrase`\bset this (?:Character|Leader|card) as active\b`,
  () => ({ upTo: 1, targetSide: 'owner', target: 'self' }),
)

/**
 * `traits` takes whatever stands between the possessive and "rested", and the names are picked out
 * of it afterwards. For "set up to 1 of your {A} or {B} type rested Characters as active" it holds
 * "{A} or {B} type ".
 */
export const setRestedActive = matcher(
  'setActive',
  0.9,
  phrase`set ${UP_TO}${NUM}${POSSESSOR_OPT} (?<traits>[^.]${GAP})rested Characters?(?: cards?)?(?: with (?:a )?cost (?:of )?(?<maxCost>\d+) or less)? as active`,
  ({ n, whose, traits, maxCost }) => {
    // Accepts names in braces or square brackets. One name becomes `subtype`, several become
    // `subtypeAny`, and with none the filter has neither field.
    const names = Array.from(traits!.matchAll(/[{[]([^{}[\]]+)[}\]]/g), ([, name]) => name!.trim())
    return {
      upTo: wordToNum(n),
      targetSide: anySideOf(whose),
      filter: omitUndefined<TargetFilter>({
        cardType: 'character',
        restedOnly: true,
        subtype: names.length === 1 ? names[0] : undefined,
        subtypeAny: names.length > 1 ? names : undefined,
        maxCost: toNumber(maxCost),
      }),
    }
  },
)

/**
 * "Up to 1 of your opponent's rested Characters with a cost of 4 or less will not become active"
 * gives `upTo` 1, `requireRested` true, `maxCost` 4 and 'opponentNextRefresh'. "All", "each" and
 * "every" leave `n` undefined, which sets the limit to 99.
 */
export const preventRefresh = matcher(
  'preventRefresh',
  0.84,
  phrase`\b(?:up to (?:a total of )?${NUM}|all|each|every)(?: of (?<whose>${ANY_OPPONENT}|your))?(?<rested> rested)? (?:(?<both>Leader(?: cards?)? and Character(?: cards?)?|Character(?: cards?)? and Leader(?: cards?)?)|Character|(?<don>${DON})|card)s?(?: with (?:a )?cost (?:of )?(?<maxCost>\d+) or less)?(?: (?:with|that has) (?<given>\d+) or more ${DON} cards? given)? will not become active`,
  ({ n, whose, rested, both, don, maxCost, given }) => {
    // Without a possessive the opponent is assumed, not 'any' as with `anySideOf`, because `when`
    // below has to name the refresh of one particular side.
    const targetSide = whose === undefined ? 'opponent' : sideOf(whose)
    return {
      targetSide,
      targetCategory: don ? 'don' : 'character',
      upTo: n === undefined ? 99 : wordToNum(n),
      requireRested: rested !== undefined,
      filter: omitUndefined<TargetFilter>({
        maxCost: toNumber(maxCost),
        minDonAttached: toNumber(given),
        cardTypeAny: both ? ['leader', 'character'] : undefined,
      }),
      when: targetSide === 'opponent' ? 'opponentNextRefresh' : 'ownerNextRefresh',
    }
  },
)
