import { uniformFloat64 } from 'pure-rand/distribution/uniformFloat64'
import { xoroshiro128plus } from 'pure-rand/generator/xoroshiro128plus'

/** The external inputs of a game. With the same inputs, a game can be reproduced exactly. */
export type Chance = {
  /** From 0 up to, but not including, 1. */
  random: () => number
  /** Milliseconds since the Unix epoch. */
  now: () => number
  nextId: () => string
  warn: (message: string, details?: unknown) => void
}

const ID_LENGTH = 8

/**
 * Creates a `Chance` with random numbers and ids from the seed, the real clock and the console. `overrides`
 * replaces any of its functions.
 */
export function createChance(seed: number, overrides: Partial<Chance> = {}): Chance {
  const generator = xoroshiro128plus(seed)
  // Without the jump, the first numbers of neighbouring seeds would be nearly the same
  generator.jump()
  const random = () => uniformFloat64(generator)
  return {
    random,
    now: () => Date.now(),
    nextId: () =>
      randomIndex(36 ** ID_LENGTH, { random })
        .toString(36)
        .padStart(ID_LENGTH, '0'),
    warn: (...line) => console.warn(...line),
    ...overrides,
  }
}

export function freshSeed(): number {
  return crypto.getRandomValues(new Int32Array(1))[0]!
}

/**
 * Returns the seed of one game in a series. With the odd step (2³² ÷ the golden ratio), no seed repeats
 * before all others have occurred.
 */
export function deriveSeed(seed: number, index: number): number {
  return (seed + Math.imul(index + 1, 0x9e3779b9)) | 0
}

export function randomIndex(length: number, { random }: Pick<Chance, 'random'>): number {
  return Math.floor(random() * length)
}
