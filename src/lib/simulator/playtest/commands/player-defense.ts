import { act, pause, type Sequence, until } from '../sequence'
import type { DefenseDecision, DefenseRequest } from '../state'
import type { Table } from '../table'

/**
 * How long (ms) effect prompts wait after the player's decision, so that the defence dialog can close first.
 */
const LOCK_MS = 280
const RESUME_MS = 290

const NO_SELECTION = { defSelectedCounters: [], defSelectedBlocker: null }

/** Opens the defence dialog and waits for the player's decision. */
export function* requestPlayerDefense(request: DefenseRequest): Sequence<DefenseDecision> {
  yield* act((table) => table.set({ ...NO_SELECTION, pendingDefense: request }))
  yield* until((state) => state.defenseAnswer !== null)
  yield* pause(LOCK_MS)
  const decision = yield* act((table) => {
    table.set({ modalTransitionLock: false, defenseAnswer: null })
    return table.start.defenseAnswer!
  })
  yield* pause(RESUME_MS - LOCK_MS)
  return decision
}

export function toggleDefenseCounter(table: Table, { uid }: { uid: string }): void {
  const chosen = table.state.defSelectedCounters
  table.set({
    defSelectedCounters: chosen.includes(uid) ? chosen.filter((other) => other !== uid) : [...chosen, uid],
  })
}

export function toggleDefenseBlocker(table: Table, { uid }: { uid: string }): void {
  table.set({ defSelectedBlocker: table.state.defSelectedBlocker === uid ? null : uid })
}

/**
 * Submits the defence dialog. `defend` uses the selected blocker and counters; closing the dialog counts as
 * `accept`.
 */
export function submitPlayerDefense(table: Table, { answer }: { answer: 'defend' | 'accept' }): void {
  const { pendingDefense, defSelectedBlocker: blockerUid, defSelectedCounters: counterUids } = table.state
  if (!pendingDefense) return
  let defenseAnswer: DefenseDecision = { action: 'accept' }
  if (answer === 'defend' && blockerUid) defenseAnswer = { action: 'block', blockerUid, counterUids }
  else if (answer === 'defend' && counterUids.length > 0) defenseAnswer = { action: 'counter', counterUids }
  table.set({ ...NO_SELECTION, pendingDefense: null, defenseAnswer, modalTransitionLock: true })
}
