import { uniformFloat64 } from 'pure-rand/distribution/uniformFloat64'
import { xoroshiro128plus } from 'pure-rand/generator/xoroshiro128plus'

/** Everything that a game takes from outside its rules. With an equal record, a game plays out the same. */
export type Chance = {
  /** From 0 up to, but never, 1. */
  random: () => number
  /** Milliseconds since the Unix epoch. */
  now: () => number
  nextId: () => string
  warn: (message: string, details?: unknown) => void
}

const ID_LENGTH = 8

/** Unless `overrides` says otherwise: the real clock, the console, and ids of eight characters drawn from the seed. */
export function createChance(seed: number, overrides: Partial<Chance> = {}): Chance {
  const generator = xoroshiro128plus(seed)
  // The first numbers of neighbouring seeds are nearly the same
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

/** The seed of one game in a series. The odd step (2³² ÷ the golden ratio) visits every seed before any comes again. */
export function deriveSeed(seed: number, index: number): number {
  return (seed + Math.imul(index + 1, 0x9e3779b9)) | 0
}

export function randomIndex(length: number, { random }: Pick<Chance, 'random'>): number {
  return Math.floor(random() * length)
}
