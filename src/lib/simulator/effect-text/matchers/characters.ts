import { anySideOf, matcher, sideOf } from '@/lib/simulator/effect-text/matcher'
import {
  ANY_OPPONENT,
  COUNT,
  GAP,
  KO,
  NUM,
  POSSESSOR_OPT,
  phrase,
  toNumber,
  UP_TO,
  wordToNum,
  YOUR_OPPONENTS,
} from '@/lib/simulator/effect-text/phrases'
import type { LeaderOrCharacter } from '@/lib/simulator/effect-text/steps'

/**
 * Trashing a Character counts as a K.O., unless the card comes from a hand: `trashFromHand` can't limit which
 * cards qualify, so such a clause is left to the player.
 */
const KO_OR_TRASH = String.raw`(?:${KO}|trash(?! ${UP_TO}\w+ Characters? [^.:;]${GAP}from (?:${ANY_OPPONENT}|your|their) hand))`

/**
 * Treats "with 0 power" like "with 0 power or less", and rejects lower bounds such as "5000 power or more".
 */
export const koByPower = matcher(
  'koCharacter',
  0.85,
  phrase`${KO_OR_TRASH} ${UP_TO}(?<n>all|every|${COUNT})${POSSESSOR_OPT} Characters? (?:cards? )?(?:with )?(?:a )?(?:power of (?<of>\d+)\b(?! or more)|(?<before>\d+) or less power|(?:of )?(?<after>\d+) power\b(?! or more))`,
  ({ n, whose, of, before, after }) => ({
    upTo: /^(?:all|every)$/i.test(n!) ? 99 : wordToNum(n),
    targetSide: anySideOf(whose),
    maxPower: toNumber(of ?? before ?? after),
  }),
)

export const koCharacter = matcher(
  'koCharacter',
  0.9,
  phrase`${KO_OR_TRASH} ${UP_TO}${NUM}${POSSESSOR_OPT} (?<rested>rested )?Characters?(?: (?:cards? )?(?:with )?(?:a )?cost (?:of )?(?<maxCost>\d+) or less)?`,
  ({ n, whose, rested, maxCost }) => ({
    upTo: wordToNum(n),
    targetSide: anySideOf(whose),
    restedOnly: rested ? true : undefined,
    maxCost: toNumber(maxCost),
  }),
)

/**
 * Matches "Character", "Leader" or both in the singular. `disableAttacker` matches "Characters", and targets
 * with a cost limit.
 */
export const cannotAttack = matcher(
  'cannotAttack',
  0.9,
  phrase`\b${UP_TO}${NUM}${POSSESSOR_OPT} (?<targets>(?:Leader|Character)(?: or (?:Leader|Character))?)(?: cards?)? (?:cannot|can'?t) attack(?: during (?<window>this turn|${YOUR_OPPONENTS} next turn|the next turn))?`,
  ({ n, whose, targets, window }) => ({
    upTo: wordToNum(n),
    targetSide: anySideOf(whose),
    cardTypeAny: (['leader', 'character'] as const).filter((type) => targets!.toLowerCase().includes(type)),
    window: /next/i.test(window ?? '') ? 'thisOpponentsTurn' : 'thisTurn',
  }),
)

export const disableAttacker = matcher(
  'disableAttacker',
  0.85,
  phrase`\b${UP_TO}${NUM}${POSSESSOR_OPT} Characters?(?: (?:cards? )?(?:with )?(?:a )?cost (?:of )?(?<maxCost>\d+) or less)? cannot attack(?: (?<duration>(?:until|during)[^.;]*))?(?:$|[.;])`,
  ({ n, whose, maxCost, duration = 'until end of turn' }) => ({
    upTo: wordToNum(n),
    maxCost: toNumber(maxCost),
    targetSide: anySideOf(whose),
    duration: duration.trim(),
    expiresAt: /opponent['’‘]?s? next (?:end phase|turn)/i.test(duration)
      ? 'opponentNextEndPhase'
      : /your next (?:end phase|turn)/i.test(duration)
        ? 'ownerNextEndPhase'
        : 'endOfTurn',
  }),
)

export const negateEffect = matcher(
  'negateEffect',
  0.85,
  phrase`\bnegate the effects? of ${UP_TO}${NUM} of (?<whose>${ANY_OPPONENT}|your) (?<target>Leader or Character|Character|Leader)`,
  ({ n, whose, target }) => ({
    upTo: wordToNum(n),
    targetSide: sideOf(whose),
    targetCategory: / or /i.test(target!)
      ? 'leaderOrCharacter'
      : (target!.toLowerCase() as LeaderOrCharacter),
    duration: 'thisTurn',
  }),
)
