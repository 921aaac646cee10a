import { shuffle } from '@/lib/base/shuffle'
import { validateDraw } from '@/lib/dozad-rules'
import { changeCard, drawCards } from '@/lib/simulator/engine/card-operations'
import { boardOf, changeBoard, notify, type OnSide, patchBoard, setBoard, type Table } from '../table'
import { runRule } from './rules-gate'

export const OPENING_HAND = 5

/** Draws up to `n` cards and returns how many were drawn. The rules check only the player's draws. */
export function drawN(table: Table, { side = 'player', n }: OnSide & { n: number }): number {
  const { deck } = boardOf(table, side)
  if (side === 'player' && !runRule(table, validateDraw(deck.length, n))) return 0
  if (side === 'enemy' && deck.length === 0) notify(table, 'error', 'Enemy deck is empty.')
  const { board, drawn } = drawCards(boardOf(table, side), n)
  setBoard(table, side, board)
  return drawn.length
}

export function shuffleDeck(table: Table, { side = 'player' }: OnSide): void {
  patchBoard(table, side, { deck: shuffle(boardOf(table, side).deck, table.chance) })
  if (side === 'player') table.set({ shuffleTick: table.state.shuffleTick + 1 })
}

export function mulligan(table: Table, { side = 'player' }: OnSide): void {
  const { deck, hand } = boardOf(table, side)
  patchBoard(table, side, { deck: [...deck, ...hand], hand: [] })
  shuffleDeck(table, { side })
  changeBoard(table, side, (board) => drawCards(board, OPENING_HAND).board)
}

/** Turns one of the player's Life cards over. */
export function peekLife(table: Table, { uid }: { uid: string }): void {
  changeBoard(table, 'player', (board) =>
    changeCard(board, uid, ['life'], (card) => ({ ...card, revealed: !card.revealed })),
  )
}
