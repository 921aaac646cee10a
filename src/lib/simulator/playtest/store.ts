import { createStore, type StoreApi } from 'zustand/vanilla'
import { type AttackDecisionEntry, pushAttackDecisions } from '@/lib/simulator/attack-log/attack-decision-log'
import type { Chance } from '@/lib/simulator/engine/chance'
import { applyCommand } from './apply-command'
import type { Command } from './commands/command'
import { beginVisit, type HandedOverDeck, resumeVisit } from './commands/visit'
import { type Clock, type RunnerHost, runSequence } from './runner'
import { isMatchStarted, isSettled } from './selectors'
import type { CardServices } from './sequence'
import { initialState, type PlaytestState } from './state'
import { readSavedVisit, saveMatch, saveSettings } from './storage'
import type { Notice, Output, Table } from './table'

export type Dispatch = (command: Command) => void

/** The external services that a visit uses, except storage and the console. */
export type PlaytestServices = CardServices & {
  chance: Chance
  clock: Clock
  showNotice: (notice: Notice, dispatch: Dispatch) => void
  takeHandedOverDeck: () => HandedOverDeck | null
}

export type Playtest = {
  store: StoreApi<PlaytestState>
  dispatch: Dispatch
  /**
   * Reads storage and starts the visit. Call this in a React effect: the returned function ends the visit and
   * all running sequences.
   */
  open: () => () => void
}

/**
 * How long (ms) writes to the attack log wait, so that the attack is rendered first: each write rewrites the
 * whole log.
 */
const ATTACK_LOG_DELAY = 200

const UNSAVED = "This match can't be saved (storage full?)."
const UNSAVED_MEANS = 'Play on, but a reload would go back to an earlier moment.'

/** Creates the store of one visit. This uses neither storage nor timers, so it also works on the server. */
export function createPlaytest(services: PlaytestServices, state = initialState()): Playtest {
  const { chance, clock } = services
  const store = createStore(() => state)
  const waiting = new Set<() => void>()
  const unwrittenAttacks: AttackDecisionEntry[] = []
  let savedMatch = state
  let hasWarned = false
  let visit = new AbortController()
  let match = new AbortController()

  const dispatch: Dispatch = (command) => {
    // A toast with an action can outlive the page
    if (!visit.signal.aborted) perform((table) => table.run(command))
  }

  function perform<Result>(command: (table: Table) => Result): Result {
    const before = store.getState()
    const { state: after, outputs, result } = applyCommand(before, command, chance)
    store.setState(after, true)
    saveSettings(before, after)
    if (isSettled(after)) {
      if (saveMatch(savedMatch, after)) savedMatch = after
      else if (isMatchStarted(after)) warnOfFullStorage()
    }
    for (const output of outputs) deliver(output)
    // Sequences start after all other outputs, because they run further commands
    for (const output of outputs) {
      if (output.kind === 'sequence')
        runSequence(output.sequence, host, (output.lasts ? visit : match).signal)
    }
    for (const check of [...waiting]) check()
    return result
  }

  function warnOfFullStorage(): void {
    if (hasWarned) return
    hasWarned = true
    services.showNotice({ tone: 'warning', text: UNSAVED, description: UNSAVED_MEANS }, dispatch)
  }

  function deliver(output: Output): void {
    if (output.kind === 'toast') services.showNotice(output.notice, dispatch)
    else if (output.kind === 'console') console[output.level](...output.line)
    else if (output.kind === 'attackLog') {
      unwrittenAttacks.push(output.entry)
      clock(ATTACK_LOG_DELAY, writeAttacks)
    } else if (output.kind === 'cancelSequences') {
      match.abort()
      match = new AbortController()
    }
  }

  const writeAttacks = () => pushAttackDecisions(...unwrittenAttacks.splice(0))

  const host: RunnerHost = {
    clock,
    services,
    perform,
    when(fits, callback) {
      const check = () => {
        if (fits(store.getState()) && waiting.delete(check)) callback()
      }
      waiting.add(check)
      check()
      return () => void waiting.delete(check)
    },
  }

  function open(): () => void {
    if (visit.signal.aborted) visit = new AbortController()
    if (store.getState().hydrated) perform(resumeVisit)
    else {
      const saved = readSavedVisit(chance.nextId)
      const handedOver = services.takeHandedOverDeck()
      perform((table) => beginVisit(table, saved, handedOver))
    }
    return () => {
      visit.abort()
      match.abort()
      writeAttacks()
    }
  }

  return { store, dispatch, open }
}
