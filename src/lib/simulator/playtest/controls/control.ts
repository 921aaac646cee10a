import type { BoardSide } from '@/lib/dozad-rules'
import type { Command } from '../commands/command'

/** A button of the board, as data. */
export type Control = {
  label: string
  command: Command
  disabled?: boolean
  /** The button's tooltip. */
  hint?: string
  tone?: 'main' | 'danger' | 'enemy'
  /** A status dot before the label. */
  dot?: 'good' | 'warn' | 'bad'
  /** Hidden in beginner mode, unless admin mode is on. */
  isDevOnly?: boolean
}

export type ControlGroup = { label: string; controls: Control[]; note?: string }

/** Leaves out the entries whose condition failed. */
export function offered<Entry>(entries: (Entry | false)[]): Entry[] {
  return entries.filter((entry): entry is Entry => entry !== false)
}

export const openLoader = (side: BoardSide): Command => ({
  type: 'setView',
  loaderOpen: true,
  loadTarget: side,
})
