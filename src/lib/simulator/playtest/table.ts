import type { Draft } from 'immer'
import type { BoardSide } from '@/lib/dozad-rules'
import type { AttackDecisionEntry } from '@/lib/simulator/attack-log/attack-decision-log'
import { type Board, locate, type Zone } from '@/lib/simulator/engine/board'
import { type MoveOptions, moveCard } from '@/lib/simulator/engine/card-operations'
import type { Chance } from '@/lib/simulator/engine/chance'
import type { Command } from './commands/command'
import type { Sequence } from './sequence'
import type { AiTrailEntry, BattleLogEntry, BattleLogKind, PlaytestState } from './state'

export type Notice = {
  tone: 'message' | 'success' | 'info' | 'warning' | 'error'
  text: string
  description?: string
  /** In milliseconds. */
  duration?: number
  action?: { label: string; command: Command }
}

/** The side effects that a command requests. */
export type Output =
  | { kind: 'toast'; notice: Notice }
  | { kind: 'console'; level: 'log' | 'warn' | 'error'; line: unknown[] }
  | { kind: 'attackLog'; entry: AttackDecisionEntry }
  /** A sequence ends with its match, unless it lasts as long as the visit. */
  | { kind: 'sequence'; sequence: Sequence; lasts?: 'visit' }
  | { kind: 'cancelSequences' }

/**
 * The interface through which a command reads and changes the state. The changes are published only when the
 * command has finished.
 */
export type Table = {
  /** The current state, including the changes so far. */
  readonly state: PlaytestState
  /** The state when the command began, as the player saw it. */
  readonly start: PlaytestState
  readonly chance: Chance
  set: (fields: Partial<PlaytestState>) => void
  update: (recipe: (draft: Draft<PlaytestState>) => void) => void
  /**
   * Runs `step` after the command's own work but before the command ends. Steps run in the order in which
   * they were added.
   */
  later: (step: () => void) => void
  /** Runs another command as part of this one. */
  run: (command: Command) => void
  emit: (output: Output) => void
}

/** The argument of commands that work for both sides. The player's side is the default. */
export type OnSide = { side?: BoardSide }

export function boardOf(table: Table, side: BoardSide = 'player'): Board {
  return table.state.boards[side]
}

export function setBoard(table: Table, side: BoardSide, board: Board): void {
  if (board !== boardOf(table, side)) table.set({ boards: { ...table.state.boards, [side]: board } })
}

export function patchBoard(table: Table, side: BoardSide, fields: Partial<Board>): void {
  setBoard(table, side, { ...boardOf(table, side), ...fields })
}

export function changeBoard(table: Table, side: BoardSide, change: (board: Board) => Board): void {
  setBoard(table, side, change(boardOf(table, side)))
}

/**
 * Moves a card from whichever zone it is in, without rules checks, log lines or effects. Returns whether it
 * moved.
 */
export function moveCardSilently(
  table: Table,
  side: BoardSide,
  uid: string,
  to: Zone,
  options?: MoveOptions,
): boolean {
  const found = locate(boardOf(table, side), uid)
  if (!found) return false
  const { board, rejected } = moveCard(boardOf(table, side), found.card, found.from, to, options)
  setBoard(table, side, board)
  return !rejected
}

export function notify(
  table: Table,
  tone: Notice['tone'],
  text: string,
  extras?: Omit<Notice, 'tone' | 'text'>,
): void {
  table.emit({ kind: 'toast', notice: { tone, text, ...extras } })
}

export function writeConsole(table: Table, level: 'log' | 'warn' | 'error', ...line: unknown[]): void {
  table.emit({ kind: 'console', level, line })
}

const MAX_LOG_ENTRIES = 50

/** Adds a line to the battle log. The enemy's lines are prefixed with "Enemy ". */
export function logBattle(
  table: Table,
  text: string,
  kind?: BattleLogKind,
  side: BattleLogEntry['side'] = 'player',
): void {
  const entry: BattleLogEntry = {
    id: table.chance.nextId(),
    turn: table.start.boards.player.turn,
    text: side === 'enemy' ? `Enemy ${text}` : text,
    at: table.chance.now(),
    kind,
    side,
  }
  table.set({ battleLog: [entry, ...table.state.battleLog].slice(0, MAX_LOG_ENTRIES) })
}

/** Like `logBattle`, but adds the line after those of the command that caused it. */
export const logLater: typeof logBattle = (table, ...line) => table.later(() => logBattle(table, ...line))

export function count(table: Table, what: keyof PlaytestState['tally'], n = 1): void {
  const { tally } = table.state
  table.set({ tally: { ...tally, [what]: tally[what] + n } })
}

export function appendAiTrail(table: Table, entry: AiTrailEntry): void {
  table.set({ aiDecisionTrail: [...table.state.aiDecisionTrail, entry] })
}
