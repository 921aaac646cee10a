import { expect, test } from 'vitest'
import { isBounded } from './input-size'

const nest = <T>(times: number, wrap: (value: unknown) => T, value: unknown = 1): unknown =>
  times === 0 ? value : nest(times - 1, wrap, wrap(value))
const itself: unknown[] = []
itself.push(itself)
const photo = { dataUrl: 'x'.repeat(1_000_000) }

test.each([
  ['a list that doubles 40 times', nest(40, (half) => [half, half])],
  [
    'an error that contains such a list',
    Object.assign(new Error(), { deck: nest(40, (half) => [half, half]) }),
  ],
  ['an object that contains itself', itself],
  ['a deeply nested list', nest(101, (inner) => [inner])],
  ['a long text repeated a thousand times', Array(1000).fill(photo)],
])('%s is too large', (_, input) => expect(isBounded(input)).toBe(false))

test.each([
  ['a deck that lists a card twice', { main: [photo, photo], notes: null }],
  ['the bytes of a file', new Uint8Array(1_000_000)],
  ['no input', undefined],
])('%s is small enough', (_, input) => expect(isBounded(input)).toBe(true))
