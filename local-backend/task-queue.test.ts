import { setImmediate as next } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { makeTaskQueue } from './task-queue.ts'

test.each([
  [{ atOnce: 3, each: 2 }, 'flood flood ana', ' ben flood ana flood flood flood'],
  [{ atOnce: 3, each: 2, spare: 2 }, 'flood ana ben', ' flood ana flood flood flood flood'],
])('with %j callers take turns, and none runs more than its share of tasks', async (limits, first, rest) => {
  const takeTurn = makeTaskQueue(limits)
  const started: string[] = []
  const finish: (() => void)[] = []
  const run = (caller: string, count: number) =>
    Array.from({ length: count }, () =>
      takeTurn(caller, () => {
        started.push(caller)
        return new Promise<void>((resolve) => finish.push(resolve))
      }),
    )
  const all = [...run('flood', 6), ...run('ana', 2), ...run('ben', 1)]
  await next()
  expect(started.join(' ')).toBe(first)
  while (finish.length > 0) {
    finish.shift()!()
    await next()
  }
  await Promise.all(all)
  expect(started.join(' ')).toBe(first + rest)
})
