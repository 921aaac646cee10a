// Game actions that take time are written as generators of these steps. They own neither timers nor page
// state, so the runner can drop them at any step.
import type { CardLookups } from '@/lib/one-piece-cards'
import type { PlaytestState } from './state'
import type { Table } from './table'

/** The network requests that a sequence can make. */
export type CardServices = {
  /** `source` names the caller in the report of missing cards. */
  lookUpCards: (names: readonly string[], source: string) => Promise<CardLookups>
  preloadImages: (urls: readonly string[]) => Promise<void>
}

export type Step =
  | { kind: 'act'; command: (table: Table) => unknown }
  | { kind: 'pause'; ms: number }
  | { kind: 'question'; isAnswered: (state: PlaytestState) => boolean }
  | { kind: 'request'; send: (services: CardServices) => Promise<unknown> }

export type Sequence<Result = void> = Generator<Step, Result, unknown>

/** Runs a command on the state as it is at this step, and returns the command's result. */
export function* act<Result>(command: (table: Table) => Result): Sequence<Result> {
  return (yield { kind: 'act', command }) as Result
}

export function* pause(ms: number): Sequence {
  yield { kind: 'pause', ms }
}

/** Waits until `isAnswered` returns true, without a time limit. */
export function* until(isAnswered: (state: PlaytestState) => boolean): Sequence {
  yield { kind: 'question', isAnswered }
}

export function* request<Result>(send: (services: CardServices) => Promise<Result>): Sequence<Result> {
  return (yield { kind: 'request', send }) as Result
}

export function* after(ms: number, command: (table: Table) => void): Sequence {
  yield* pause(ms)
  yield* act(command)
}
