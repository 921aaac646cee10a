import type { BoardSide } from '@/lib/dozad-rules'
import { changeCard } from '@/lib/simulator/engine/card-operations'
import { detachAllAttachedDon } from '@/lib/simulator/engine/don-operations'
import { fieldOf, fightersOn, nameOf } from '../card-data'
import { boardOf, changeBoard, logLater, patchBoard, type Table } from '../table'

const RELEASED = { player: 'Attached DON!! released', enemy: 'attached DON!! released' }

/**
 * Runs the end phase of either side. Removes attack restrictions that were applied before the board's current
 * `turn`.
 */
export function closeTurn(table: Table, side: BoardSide): void {
  const board = boardOf(table, side)
  for (const { card, zone } of fightersOn(board)) {
    const { cannotAttackUntil: restriction, ...freed } = card
    if (restriction?.ownerSide !== side || restriction.appliedAtOwnerTurn >= board.turn) continue
    changeBoard(table, side, (current) => changeCard(current, card.uid, [zone], () => freed))
    const source = restriction.sourceName ? ` (from ${restriction.sourceName})` : ''
    logLater(table, `Attack restriction expired on ${nameOf(table.state, card)}${source}.`, 'rest', side)
  }
  const { dons, detached } = detachAllAttachedDon(board.dons)
  if (detached > 0) logLater(table, `${RELEASED[side]} (${detached}) — power bonus ends.`, 'don', side)
  patchBoard(table, side, { dons, phase: 'end' })
  // Otherwise, the player could finish the attack in the enemy's turn
  table.set({ attackerSel: null })
}

/** Raises the end-of-turn effects. Only the player's cards react to the end of a turn. */
export function raiseEndOfTurn(table: Table, timing: 'EndOfYourTurn' | 'EndOfOpponentsTurn'): void {
  for (const { uid } of fieldOf(boardOf(table))) table.run({ type: 'enqueueEffectPrompt', timing, uid })
}

/**
 * Ends the player's turn before the enemy's. After "End", only takes back the DON!! that the player has attached
 * since then.
 */
export function leavePlayerTurn(table: Table): void {
  const { phase, turn, firstTurnConsumed } = boardOf(table)
  // A board set up by hand has turn 0: its first turn is still to come
  patchBoard(table, 'player', { firstTurnConsumed: firstTurnConsumed || turn > 0 })
  closeTurn(table, 'player')
  if (phase !== 'end') raiseEndOfTurn(table, 'EndOfYourTurn')
}
