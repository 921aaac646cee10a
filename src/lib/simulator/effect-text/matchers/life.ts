/*
 * Recognises clauses about Life cards: adding, trashing, revealing, looking at or turning them,
 * and dealing damage. Sides come from the possessive in the clause, except where the pattern
 * itself fixes the side. Details that may stand outside the matched part, such as what happens to
 * a card after looking at it, are searched for in the clause's `words`.
 */
import { anySideOf, eitherEndOf, endOf, matcher, sideOf } from '@/lib/simulator/effect-text/matcher'
import {
  FACE_UP,
  NUM,
  NUM_BUT_AN,
  phrase,
  THE_OPPONENTS,
  THE_OWNERS,
  toNumber,
  UP_TO,
  wordToNum,
  YOUR_OPPONENTS,
} from '@/lib/simulator/effect-text/phrases'

export const deckTopToLife = matcher(
  'deckTopToLife',
  0.95,
  phrase`add ${UP_TO}${NUM} cards? from the top of your deck to the top of your Life`,
  ({ n }, { words }) => ({ n: wordToNum(n), allowUpTo: /up to/i.test(words) }),
)

export const lifeTopToTrash = matcher(
  'lifeTopToTrash',
  0.95,
  phrase`trash ${UP_TO}${NUM} cards? from the top of (?<whose>${YOUR_OPPONENTS}|your) Life cards?`,
  ({ n, whose }) => ({ n: wordToNum(n), targetSide: sideOf(whose) }),
)

/**
 * "Top or bottom" sets both flags, while "top" alone leaves `allowBottom` false.
 */
export const lifeToHand = matcher(
  'lifeToHand',
  0.9,
  phrase`add ${UP_TO}\d+ cards? from the (?<end>top or bottom|top|bottom) of your Life`,
  ({ end }) => ({ allowTop: /top/i.test(end!), allowBottom: /bottom/i.test(end!) }),
)

export const handToLife = matcher(
  'handToLife',
  0.9,
  phrase`(?:add|place|put) ${UP_TO}(?<n>\d+|one|an?|two) cards? from your hand (?:to|on|onto) the (?<end>top|bottom) of your Life`,
  ({ n, end }) => ({ upTo: wordToNum(n), destination: endOf(end) }),
)

export const revealTopLife = matcher(
  'revealTopLife',
  0.85,
  phrase`reveal ${UP_TO}${NUM} cards? from the top of your Life cards?`,
  ({ n }) => ({ n: wordToNum(n) }),
)

/**
 * "Your or your opponent's" has to be tested before `sideOf`, which would find "opponent" in it
 * and return 'opponent'. The last two fields rely on the follow-up being in the same clause:
 * `foldPeekLife` turns the text into "look at up to 1 card from the top of your Life cards; add it
 * to your hand", which sets `addToHand`.
 */
export const peekLife = matcher(
  'peekLife',
  0.9,
  phrase`look at ${UP_TO}${NUM} cards? from the top of (?<whose>your or ${YOUR_OPPONENTS}|${YOUR_OPPONENTS}|your) Life cards?`,
  ({ n, whose }, { words }) => ({
    n: wordToNum(n),
    targetSide: /your or/i.test(whose!) ? 'either' : sideOf(whose),
    canReorder: /place it at the (?:top or bottom|top|bottom) of the Life/i.test(words),
    addToHand: /add (?:this|that|it) (?:card )?to your hand/i.test(words),
  }),
)

/**
 * `targetSide` describes whose Character moves, not whose Life receives it. Without a possessive
 * before "Character" it's 'any'.
 */
export const moveCharacterToLife = matcher(
  'moveCharacterToLife',
  0.85,
  phrase`add ${UP_TO}${NUM}(?: of (?<whose>${YOUR_OPPONENTS}|your))? Characters?(?: cards?)?(?: with (?:a )?cost of (?<maxCost>\d+) or less)? to the (?<end>top or bottom|top|bottom) of (?:${THE_OWNERS}|${YOUR_OPPONENTS}|your|the) Life (?:(?:cards?|area) )?${FACE_UP}`,
  ({ n, whose, maxCost, end }) => ({
    upTo: wordToNum(n),
    maxCost: toNumber(maxCost),
    targetSide: anySideOf(whose),
    destinationChoice: eitherEndOf(end),
    faceUp: true,
  }),
)

const THEIR = `(?:their|his|her|${THE_OPPONENTS})`

/**
 * The first pattern has the opponent as its subject, the second is an instruction to the player.
 * Both concern the opponent's Life, so the step carries no side, just the count and the end.
 */
export const opponentLifeToHand = matcher(
  'opponentLifeToHand',
  0.9,
  [
    phrase`opponent adds? ${UP_TO}${NUM} cards? from the (?<end>top|bottom) of ${THEIR} Life (?:cards? )?to ${THEIR} hand`,
    phrase`\badd ${UP_TO}${NUM} cards? from the (?<end>top|bottom) of (?:your )?opponent'?s? Life (?:cards? )?to (?:the owner'?s|${THEIR}) hand`,
  ],
  ({ n, end }) => ({ n: wordToNum(n), position: endOf(end) }),
)

export const dealDamage = matcher(
  'dealDamage',
  0.9,
  phrase`\bdeal (?<n>\d+|one|two|three) damage to (?:(?:your|the) )?opponent\b`,
  ({ n }) => ({ n: wordToNum(n), targetSide: 'opponent' }),
)

/**
 * The count excludes "an", and a possessive without "opponent" in it counts as 'owner'.
 */
export const lifeToFaceUp = matcher(
  'lifeToFaceUp',
  0.9,
  phrase`\bturn ${UP_TO}${NUM_BUT_AN} cards? from the top of (?<whose>${YOUR_OPPONENTS}|your|${THE_OWNERS}) Life(?: cards?)? ?${FACE_UP}`,
  ({ n, whose }) => ({ n: wordToNum(n), targetSide: sideOf(whose) }),
)
