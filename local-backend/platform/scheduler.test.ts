import { expect, test, vi } from 'vitest'
import { makeRounds } from './scheduler.ts'

test('rates go once a day, repricing goes last, and a call that is still open is not repeated', async () => {
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  const calls: string[] = []
  const runRound = makeRounds(async (hook) => {
    calls.push(hook)
    if (hook === 'pokemon-fx-sync') throw new Error('status 500')
    if (hook === 'yuyutei-auto-sync') await new Promise(() => {})
  })
  void runRound()
  await vi.waitFor(() => expect(calls).toHaveLength(6))
  for (let hour = 1; hour <= 24; hour++) await runRound()

  const count = (hook: string) => calls.filter((called) => called === hook).length
  expect(['yuyutei-forex-sync', 'yuyutei-auto-sync', 'gundam-yuyutei-auto-sync'].map(count)).toEqual([
    2, 1, 25,
  ])
  expect(calls.at(-1)).toBe('market-linked-reprice')
  expect(logged).toHaveBeenCalledTimes(2)
})
