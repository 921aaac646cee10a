import type { CardServices, Sequence, Step } from './sequence'
import type { PlaytestState } from './state'
import type { Table } from './table'

/** Calls `callback` after `ms` milliseconds. Returns a function that cancels the call. */
export type Clock = (ms: number, callback: () => void) => () => void

export type RunnerHost = {
  clock: Clock
  services: CardServices
  perform: <Result>(command: (table: Table) => Result) => Result
  /**
   * Calls `callback` once, as soon as `fits` returns true for the state, which may be immediately. Returns a
   * function that cancels the call.
   */
  when: (fits: (state: PlaytestState) => boolean, callback: () => void) => () => void
}

type Outcome = { value?: unknown } | { error: unknown }

/**
 * Runs a sequence to its end. If a step fails, its error is thrown into the sequence. Once `signal` is
 * aborted, the sequence is never resumed, so neither its `catch` nor its `finally` can affect the next match.
 */
export function runSequence(sequence: Sequence, host: RunnerHost, signal: AbortSignal): void {
  function resume(outcome: Outcome = {}): void {
    if (signal.aborted) return
    const next = 'error' in outcome ? sequence.throw(outcome.error) : sequence.next(outcome.value)
    if (!next.done) take(next.value)
  }

  function take(step: Step): void {
    if (step.kind === 'act') resume(attempt(() => host.perform(step.command)))
    else if (step.kind === 'pause') waitFor((wake) => host.clock(step.ms, wake))
    else if (step.kind === 'question') waitFor((wake) => host.when(step.isAnswered, wake))
    else {
      step.send(host.services).then(
        (value) => resume({ value }),
        (error) => resume({ error }),
      )
    }
  }

  function waitFor(start: (wake: () => void) => () => void): void {
    let stop = () => {}
    const onAbort = () => stop()
    signal.addEventListener('abort', onAbort)
    stop = start(() => {
      signal.removeEventListener('abort', onAbort)
      resume()
    })
  }

  resume()
}

function attempt(work: () => unknown): Outcome {
  try {
    return { value: work() }
  } catch (error) {
    return { error }
  }
}
