/*
 * Works out how the player can answer an attack: who can block, which cards in hand add counter
 * power, and whether the current selection is enough. `describeDefense` runs both finders on the
 * player's board and then matches the selected uids from the state against their results. A
 * selected card that is no longer on offer therefore adds nothing.
 */
import { sum } from '@/lib/dozad-ai/score-sheet'
import { calculateCounterValue, countAttachedDon, hasKeyword, POWER_PER_DON } from '@/lib/dozad-keywords'
import type { Board, BoardCard } from '@/lib/simulator/engine/board'
import { dataOf, getEffectivePower, nameOf } from './card-data'
import type { DefenseRequest, PlaytestState } from './state'

type Known = Pick<PlaytestState, 'lookups'>

export function findActiveBlockers(
  known: Known,
  board: Board,
  { attackerUnblockable, excludeUid }: { attackerUnblockable?: boolean; excludeUid?: string } = {},
): BoardCard[] {
  if (attackerUnblockable) return []
  return board.character.filter(
    (card) => !card.rested && card.uid !== excludeUid && hasKeyword(dataOf(known, card), 'Blocker'),
  )
}

/** Returns the cards with a counter value, in the order of the hand. */
export function findCounterCards(known: Known, board: Board): { uid: string; name: string; value: number }[] {
  return board.hand
    .map((card) => ({
      uid: card.uid,
      name: nameOf(known, card),
      value: calculateCounterValue(dataOf(known, card)),
    }))
    .filter(({ value }) => value > 0)
}

/** Returns what the defence dialog offers, and the effect of the player's current selection. */
export function describeDefense(
  state: Pick<PlaytestState, 'lookups' | 'boards' | 'defSelectedCounters' | 'defSelectedBlocker'>,
  request: DefenseRequest,
) {
  const board = state.boards.player
  const counters = findCounterCards(state, board)
  // The target is excluded because a character can't step in as the blocker of an attack on
  // itself.
  const blockers = findActiveBlockers(state, board, { ...request, excludeUid: request.targetUid }).map(
    (card) => {
      const { base } = getEffectivePower(state, { card, zone: 'character' }, board)
      // An unknown base power counts as 0, so the blocker is still listed, with only its attached
      // DON!! adding power.
      const power = (base ?? 0) + POWER_PER_DON * countAttachedDon(board.dons, card.uid)
      return { uid: card.uid, name: nameOf(state, card), power }
    },
  )
  const blocker = blockers.find(({ uid }) => uid === state.defSelectedBlocker)
  // A chosen blocker takes the target's place, so its power replaces the target's and isn't added
  // to it.
  const defender = blocker ?? { name: request.targetName, power: request.targetBasePower }
  const selected = counters.filter(({ uid }) => state.defSelectedCounters.includes(uid))
  const counterTotal = sum(selected.map(({ value }) => value))
  const defense = defender.power + counterTotal
  // A tie goes to the attacker: 6000 against 6000 gives `wins` false and `missing` 1. `missing`
  // means something only while `wins` is false; 7000 against 5000 makes it -1999.
  return {
    counters,
    blockers,
    blocker,
    defender,
    counterTotal,
    defense,
    wins: defense > request.attackerPower,
    missing: request.attackerPower - defense + 1,
  }
}
