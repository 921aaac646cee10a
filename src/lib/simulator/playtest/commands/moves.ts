// Moves of the player's own cards. `moveCard` checks the rules, `placeCard` checks for room, `doMove` moves
// the card.
import {
  type BoardSide,
  block,
  validateCharacterPlay,
  validatePhaseAction,
  validateStagePlay,
  validateTurnOwner,
} from '@/lib/dozad-rules'
import { type BoardCard, cardsIn, type Zone } from '@/lib/simulator/engine/board'
import { moveCard as moveOnBoard, setCardRested } from '@/lib/simulator/engine/card-operations'
import { countActiveDon } from '@/lib/simulator/engine/don-operations'
import { costOf, fieldOf, nameOf } from '../card-data'
import type { Move, Placement } from '../state'
import {
  boardOf,
  changeBoard,
  count,
  logBattle,
  logLater,
  notify,
  type OnSide,
  setBoard,
  type Table,
} from '../table'
import { spendDon } from './don'
import { openConfirm } from './questions'
import { runRule } from './rules-gate'
import { setView } from './view'

function cardOf(table: Table, { uid, from }: { uid: string; from: Zone }): BoardCard | undefined {
  return cardsIn(boardOf(table), from).find((card) => card.uid === uid)
}

export function moveCard(table: Table, move: Move): void {
  const { picker } = table.state.view
  setView(table, { picker: null })
  const card = cardOf(table, move)
  if (!card) return
  if (move.from !== 'hand' || (move.to !== 'character' && move.to !== 'stage')) {
    placeCard(table, move)
    return
  }

  const board = boardOf(table)
  const isPaid = picker?.uid === card.uid && picker.isPaid
  const cost = isPaid ? 0 : (costOf(table.state, card) ?? 0)
  const active = countActiveDon(board)
  const checks = [
    validateTurnOwner('player', table.state.turnOwner),
    validatePhaseAction('play', board.phase),
  ]
  if (cost > active) {
    const reason = `Need ${cost} active DON!! to play ${nameOf(table.state, card)} (have ${active}).`
    checks.push(block('INSUFFICIENT_DON', reason, true))
  }
  if (!checks.every((check) => runRule(table, check, { onOverride: { type: 'placeCard', ...move } }))) return
  placeCard(table, { ...move, cost: board.autoPayCost && cost <= active ? cost : 0 })
}

/**
 * Moves a card if there is room; otherwise asks the player to replace one. Neither a rules mode nor an
 * override allows more cards than fit.
 */
export function placeCard(table: Table, placement: Placement): void {
  const card = cardOf(table, placement)
  if (!card) return
  const { from, to, cost = 0 } = placement
  const { character, stage } = boardOf(table)
  const room = to === 'character' ? validateCharacterPlay(character.length) : validateStagePlay(stage.length)

  if (room.allowed || from === to || (to !== 'character' && to !== 'stage')) {
    spendDon(table, 'player', cost)
    if (cost > 0) logLater(table, `Paid ${cost} DON!! for ${nameOf(table.state, card)}`, 'don')
    doMove(table, placement)
    return
  }
  runRule(table, room, { silent: true })
  if (to === 'character') table.set({ replacePicker: placement })
  else {
    openConfirm(table, {
      title: 'Replace Stage?',
      body: 'Stage area already has a card. Trash current Stage and replace?',
      actionLabel: 'Replace',
      onConfirm: { type: 'replaceCard', uid: stage[0]!.uid, placement },
    })
  }
}

/** Handles the player's choice in the "Character Area Full" dialog. */
export function replaceCharacter(table: Table, { uid }: { uid: string }): void {
  const placement = table.state.replacePicker
  table.set({ replacePicker: null })
  if (placement) replaceCard(table, { uid, placement })
}

export function replaceCard(table: Table, { uid, placement }: { uid: string; placement: Placement }): void {
  if (!cardOf(table, placement)) return
  doMove(table, { uid, from: placement.to, to: 'trash' })
  table.later(() => placeCard(table, placement))
}

/**
 * Moves a card and raises its effects. Logs only K.O.s and Life cards that go to the hand or the trash.
 * Returns whether the card moved. The caller must have checked that there is room.
 */
export function doMove(table: Table, { uid, from, to, bottom }: Move): boolean {
  const card = cardOf(table, { uid, from })
  if (!card) return false
  const moved = moveOnBoard(boardOf(table), card, from, to, { bottom: bottom && to !== 'trash' })
  if (moved.rejected) {
    notify(table, 'error', 'Leader zone occupied. Move existing leader first.')
    return false
  }
  setBoard(table, 'player', moved.board)
  if (moved.enteringField && to !== 'leader') countPlay(table, to)
  if (moved.leavingField && moved.donReleased > 0) {
    notify(table, 'info', `Attached DON!! returned rested (${moved.donReleased}).`)
  }

  const name = nameOf(table.state, card)
  table.later(() => {
    if (moved.enteringField) table.run({ type: 'enqueueEffectPrompt', timing: 'OnPlay', uid })
    else if (moved.leavingField && to === 'trash') {
      logBattle(table, `K.O. — ${name} → Trash`, 'ko')
      table.run({ type: 'enqueueEffectPrompt', timing: 'OnKO', uid })
    } else if (from === 'life' && to === 'hand') {
      logBattle(table, `Life damage — ${name} → Hand`, 'life')
      raiseTrigger(table, 'player', uid)
    } else if (from === 'life' && to === 'trash') logBattle(table, `Life trashed (${name})`, 'life')
  })
  return true
}

export function countPlay(table: Table, to: Zone): void {
  count(table, 'cardsPlayed')
  if (to === 'character') count(table, 'charactersPlayed')
}

/** Raises the [Trigger] of a Life card that has just reached the hand. */
export function raiseTrigger(table: Table, side: BoardSide, uid: string): void {
  table.run({ type: 'enqueueEffectPrompt', timing: 'Trigger', uid, side })
}

export function toggleRest(table: Table, { side = 'player', uid }: OnSide & { uid: string }): void {
  const card = fieldOf(boardOf(table, side)).find((candidate) => candidate.uid === uid)
  if (!card) return
  changeBoard(table, side, (board) => setCardRested(board, uid, !card.rested))
  if (side === 'player') {
    logBattle(table, `${card.rested ? 'Set active' : 'Rested'} ${nameOf(table.state, card)}`, 'rest')
  }
}
