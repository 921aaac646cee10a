// Everything that takes time is a generator of these steps. It owns no timer and no state of the page, so the
// runner can drop it at any step.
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

/** Runs a command on the then current state, and returns its result. */
export function* act<Result>(command: (table: Table) => Result): Sequence<Result> {
  return (yield { kind: 'act', command }) as Result
}

export function* pause(ms: number): Sequence {
  yield { kind: 'pause', ms }
}

/** Waits for the player without a time limit. */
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
