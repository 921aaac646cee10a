/*
 * Exercises the scheduler's rounds with a fake hook caller, and its timers and HTTP call against a
 * local server. The first two tests drive `makeRounds` directly, so a round runs whenever they
 * call it. The last one goes through `startScheduler`, which needs fake timers to skip the first
 * minute. Errors are caught on a mocked `console.error`.
 */
import { globSync, readFileSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test, vi } from 'vitest'
import { makeRounds, startScheduler } from './scheduler.ts'

test('exchange rates sync daily, repricing runs last, and a pending job is not started again', async () => {
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  const calls: string[] = []
  const runRound = makeRounds(async (hook) => {
    calls.push(hook)
    if (hook === 'pokemon-fx-sync') throw new Error('status 500')
    if (hook === 'yuyutei-auto-sync') await new Promise(() => {})
  })
  // Not awaited, because the job that never settles keeps this round open for good; it therefore
  // never reaches repricing.
  void runRound()
  // Two rates and four ticks make six calls.
  await vi.waitFor(() => expect(calls).toHaveLength(6))
  for (let hour = 1; hour <= 24; hour++) await runRound()

  const count = (hook: string) => calls.filter((called) => called === hook).length
  // In 25 rounds, rates run in the 1st and the 25th.
  expect(['yuyutei-forex-sync', 'yuyutei-auto-sync', 'gundam-yuyutei-auto-sync'].map(count)).toEqual([
    2, 1, 25,
  ])
  expect(calls.at(-1)).toBe('market-linked-reprice')
  expect(logged).toHaveBeenCalledTimes(2)
})

test('the scheduler calls every scheduled hook of the app', async () => {
  const calls: string[] = []
  await makeRounds(async (hook) => void calls.push(hook))()
  const hooks = globSync('src/routes/api/public/hooks/*.ts').flatMap(
    (file) => readFileSync(file, 'utf8').match(/(?<=schedulerHook\(')[^']+/g) ?? [],
  )
  expect(calls.sort()).toEqual(hooks.sort())
})

test('the log says why a job has failed', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval'] })
  const app = createServer((_, answer) => answer.writeHead(500).end('{"error":"no rates today"}')).listen(0)
  onTestFinished(() => {
    vi.useRealTimers()
    app.close()
  })
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  startScheduler(`http://localhost:${(app.address() as AddressInfo).port}`, 'secret')
  vi.advanceTimersByTime(60_000)
  // Real time must return before the wait, which depends on a real HTTP response.
  vi.useRealTimers()
  await vi.waitFor(() => expect(logged).toHaveBeenCalledWith(expect.stringContaining('no rates today')))
})
