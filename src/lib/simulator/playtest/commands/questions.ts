import { NO_EFFECTS } from '../effects/effect-state'
import { type ConfirmRequest, IDLE_GAME_STATE } from '../state'
import type { Table } from '../table'
import { setView } from './view'

/** Opens a confirmation dialog, replacing any that is still open. */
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

/**
 * Cancels the opponent's turn and all timers of the match, and resets the fields of `IDLE_GAME_STATE` and
 * `NO_EFFECTS`, such as open questions and the tally.
 */
export function interruptGame(table: Table): void {
  table.emit({ kind: 'cancelSequences' })
  table.run({ type: 'closeResolution' })
  table.set({ ...IDLE_GAME_STATE, ...NO_EFFECTS })
  setView(table, { picker: null, donPicker: null })
}
