import { produce } from 'immer'
import type { Chance } from '@/lib/simulator/engine/chance'
import { runCommand } from './commands/command'
import { lookUpChangedDecks } from './commands/deck-loading'
import { enableAutoAiByDefault } from './commands/view'
import type { PlaytestState } from './state'
import type { Output, Table } from './table'

export type Applied<Result> = { state: PlaytestState; outputs: Output[]; result: Result }

/**
 * Runs a command on a state and returns the new state and its outputs, without side effects. A command that
 * throws changes nothing.
 */
export function applyCommand<Result>(
  start: PlaytestState,
  command: (table: Table) => Result,
  chance: Chance,
): Applied<Result> {
  const outputs: Output[] = []
  const deferred: (() => void)[] = []
  let state = start
  const table: Table = {
    get state() {
      return state
    },
    start,
    chance,
    set(fields) {
      state = { ...state, ...fields }
    },
    update(recipe) {
      state = produce(state, (draft) => void recipe(draft))
    },
    later: (step) => void deferred.push(step),
    run: (held) => runCommand(table, held),
    emit: (output) => void outputs.push(output),
  }

  const result = command(table)
  // A deferred step may add further steps
  for (const step of deferred) step()
  // Run after every command, since any of them may have changed the boards
  lookUpChangedDecks(table)
  enableAutoAiByDefault(table)
  return { state, outputs, result }
}
