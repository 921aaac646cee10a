import { expect, test } from 'vitest'
import { limitGuesses } from './guess-limit.ts'

const guess = (email: string, isRight = false) => limitGuesses('198.51.100.7', email, async () => isRight)

test('an address that guesses at many accounts is slowed down, and its right passwords still count', async () => {
  await Promise.all(Array.from({ length: 100 }, (_, n) => guess(`${n}@mail.test`)))
  const started = performance.now()
  expect(await Promise.all([guess('ana@mail.test', true), guess('ben@mail.test', true)])).toEqual([
    true,
    true,
  ])
  expect(performance.now() - started).toBeGreaterThan(900)

  const guesses = await Promise.allSettled(Array.from({ length: 12 }, () => guess('ana@mail.test')))
  expect(guesses.filter(({ status }) => status === 'rejected')).toHaveLength(2)
})

test('whoever leaves before the check has guessed nothing', async () => {
  const leave = () => Promise.reject(new Error('left'))
  for (let n = 0; n < 10; n++)
    await expect(limitGuesses('198.51.100.8', 'ana@mail.test', leave)).rejects.toThrow('left')
  expect(await limitGuesses('198.51.100.8', 'ana@mail.test', async () => true)).toBe(true)
})
