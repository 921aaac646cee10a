import { type BoardSide, validateAddDon } from '@/lib/dozad-rules'
import type { DonCard } from '@/lib/simulator/engine/board'
import * as pool from '@/lib/simulator/engine/don-operations'
import { findFighter, nameOf } from '../card-data'
import {
  boardOf,
  changeBoard,
  count,
  logLater,
  notify,
  type OnSide,
  patchBoard,
  setBoard,
  type Table,
} from '../table'
import { runRule } from './rules-gate'
import { setView } from './view'

/** Adds `n` active DON!!, or as many as fit, without checking the rules. Returns how many it added. */
export function gainDon(table: Table, side: BoardSide, n: number): number {
  const { board, added } = pool.addDonToPool(boardOf(table, side), n, table.chance.nextId)
  setBoard(table, side, board)
  if (side === 'player') table.set({ donTick: table.state.donTick + 1 })
  return added
}

export function addDon(table: Table, { side = 'player', n }: OnSide & { n: number }): void {
  if (side === 'player' && !runRule(table, validateAddDon(boardOf(table).dons.length, n))) return
  const added = gainDon(table, side, n)
  if (side === 'enemy' && added > 0) logLater(table, `gained +${added} DON!!`, 'don', side)
}

/** Rests the first `n` active DON!!, or all if there are fewer. */
export function spendDon(table: Table, side: BoardSide, n: number): void {
  const active = boardOf(table, side).dons.filter((don) => don.state === 'active')
  const spent = active.slice(0, Math.max(0, n))
  for (const { id } of spent) changeBoard(table, side, (board) => pool.restDon(board, id))
  if (side === 'player') count(table, 'donSpent', spent.length)
}

export function payCost(table: Table, { n }: { n: number }): boolean {
  if (n <= 0) return true
  const active = pool.countActiveDon(boardOf(table))
  if (active < n) {
    notify(table, 'warning', `Not enough active DON!! (need ${n}, have ${active}).`)
    return false
  }
  spendDon(table, 'player', n)
  const { turnOwner, view } = table.state
  // A payment outside the player's turn doesn't count: the DON!! become active again before that turn
  if (view.picker && turnOwner === 'player') setView(table, { picker: { ...view.picker, isPaid: true } })
  notify(table, 'success', `Rested ${n} DON!! to pay cost.`)
  return true
}

type Attachment = { uid: string; count?: number; donId?: string }

/**
 * Attaches the first DON!! of the given state, or the one with `donId`, to the player's Leader or a
 * Character. Returns whether it attached any.
 */
export function attachDon(
  table: Table,
  { uid, count = 1, donId, state = 'active' }: Attachment & { state?: 'active' | 'rested' },
): boolean {
  const holder = findFighter(boardOf(table), uid)
  if (!holder) return false
  const fits = (don: DonCard) => don.state === state && (!donId || don.id === donId)
  const taken = boardOf(table).dons.filter(fits).slice(0, count)
  if (taken.length === 0) {
    notify(table, 'error', `No ${state} DON!! available.`)
    return false
  }
  for (const { id } of taken) {
    replaceDon(table, { id, state: 'attached', attachedToCardUid: uid, attachedToZone: holder.zone })
  }
  logLater(table, `Attached +${taken.length} DON!! → ${nameOf(table.state, holder.card)}`, 'don')
  return true
}

/** Detaches DON!! from the card `uid`, or only the DON!! `donId`, whichever card has it. */
export function detachDon(
  table: Table,
  { uid, donId, count = 1, all, asRested }: Partial<Attachment> & { all?: boolean; asRested?: boolean },
): void {
  const board = boardOf(table)
  const fits = (don: DonCard) =>
    don.state === 'attached' && (donId ? don.id === donId : don.attachedToCardUid === uid)
  const released = board.dons.filter(fits).slice(0, all ? undefined : count)
  if (released.length === 0) return
  const state = asRested ? 'rested' : 'active'
  for (const { id } of released) replaceDon(table, { id, state })
  const holder = findFighter(board, released[0]!.attachedToCardUid)
  const name = holder ? nameOf(table.state, holder.card) : 'card'
  logLater(table, `Detached ${released.length} DON!! ← ${name} (${state})`, 'don')
}

function replaceDon(table: Table, changed: DonCard): void {
  patchBoard(table, 'player', {
    dons: boardOf(table).dons.map((don) => (don.id === changed.id ? changed : don)),
  })
}

/** Makes a DON!! active or rested. If it is attached to a card, it is detached. */
export function setDonState(
  table: Table,
  { donId, state }: { donId: string; state: 'active' | 'rested' },
): void {
  replaceDon(table, { id: donId, state })
}

export function removeDon(table: Table, { donId }: { donId: string }): void {
  patchBoard(table, 'player', { dons: boardOf(table).dons.filter(({ id }) => id !== donId) })
}

export function restAllDon(table: Table, { side = 'player' }: OnSide): void {
  changeBoard(table, side, pool.restAllDon)
}

export function activeAllDon(table: Table, { side = 'player' }: OnSide): void {
  changeBoard(table, side, pool.activeAllDon)
}

export function resetDon(table: Table): void {
  changeBoard(table, 'player', pool.resetDonPool)
}
