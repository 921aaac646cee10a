import { expect, test } from 'vitest'
import { isBounded } from './input-size'

const nest = <T>(times: number, wrap: (value: unknown) => T, value: unknown = 1): unknown =>
  times === 0 ? value : nest(times - 1, wrap, wrap(value))
const itself: unknown[] = []
itself.push(itself)
const photo = { dataUrl: 'x'.repeat(1_000_000) }

test.each([
  ['a few bytes that double 40 times', nest(40, (half) => [half, half])],
  ['an error that holds them', Object.assign(new Error(), { deck: nest(40, (half) => [half, half]) })],
  ['an object inside itself', itself],
  ['a deep list', nest(101, (inner) => [inner])],
  ['one text a thousand times', Array(1000).fill(photo)],
])('%s is too much', (_, input) => expect(isBounded(input)).toBe(false))

test.each([
  ['a deck that lists a card twice', { main: [photo, photo], notes: null }],
  ['the bytes of a file', new Uint8Array(1_000_000)],
  ['no input', undefined],
])('%s is not', (_, input) => expect(isBounded(input)).toBe(true))
