import { NO_EFFECTS } from '../effects/effect-state'
import { AT_REST, type ConfirmRequest } from '../state'
import type { Table } from '../table'
import { setView } from './view'

/** Opens a confirmation dialog. It replaces one that is still open. */
export function openConfirm(table: Table, confirmation: ConfirmRequest): void {
  table.set({ confirmation })
}

export function answerConfirm(table: Table, { confirmed }: { confirmed: boolean }): void {
  const { confirmation } = table.state
  table.set({ confirmation: null })
  if (confirmation && confirmed) table.run(confirmation.onConfirm)
}

export function cancelReplace(table: Table): void {
  table.set({ replacePicker: null })
}

/** Ends the opponent's turn and every timer of the match, and drops the open questions. */
export function interruptGame(table: Table): void {
  table.emit({ kind: 'cancelSequences' })
  table.run({ type: 'closeResolution' })
  table.set({ ...AT_REST, ...NO_EFFECTS })
  setView(table, { picker: null, donPicker: null })
}
