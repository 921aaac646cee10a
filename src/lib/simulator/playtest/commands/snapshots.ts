import { formatTime } from '@/lib/base/format-date'
import { boardOf, notify, setBoard, type Table } from '../table'
import { openConfirm } from './questions'

export const MAX_SNAPS = 8

const findSnapshot = (table: Table, id: string) => table.state.snapshots.find((saved) => saved.id === id)

export function saveSnapshot(table: Table): void {
  const board = boardOf(table)
  const at = table.chance.now()
  const snapshot = { id: table.chance.nextId(), label: `Turn ${board.turn} · ${formatTime(at)}`, at, board }
  table.set({ snapshots: [snapshot, ...table.state.snapshots].slice(0, MAX_SNAPS) })
  notify(table, 'success', 'Snapshot saved.')
}

/** Restores the player's side only. */
export function restoreSnapshot(table: Table, { id }: { id: string }): void {
  const snapshot = findSnapshot(table, id)
  if (!snapshot) return
  setBoard(table, 'player', snapshot.board)
  notify(table, 'success', `Restored: ${snapshot.label}`)
}

export function deleteSnapshot(table: Table, { id }: { id: string }): void {
  const snapshot = findSnapshot(table, id)
  openConfirm(table, {
    title: 'Delete Snapshot?',
    body: `Remove ${snapshot ? `"${snapshot.label}"` : 'this snapshot'}? This cannot be undone.`,
    actionLabel: 'Delete',
    danger: true,
    onConfirm: { type: 'removeSnapshot', id },
  })
}

export function removeSnapshot(table: Table, { id }: { id: string }): void {
  table.set({ snapshots: table.state.snapshots.filter((saved) => saved.id !== id) })
  notify(table, 'success', 'Snapshot deleted.')
}
