/*
 * Tests how `readSetFirst` fills up a short set, skips duplicates, cuts at the limit and survives
 * a failed read. Each letter is the id of an item, and `null` makes that read fail.
 */
import { expect, test } from 'vitest'
import { readSetFirst } from './related-queries'

test.each([
  ['abcd', 'xyz', 'abcd'],
  ['cab', 'xabycz', 'cabxy'],
  ['ab', null, 'ab'],
  [null, 'xy', 'xy'],
])('of the set: %s, of all: %s, shown: %s', async (ofSet, ofAll, shown) => {
  async function read(setName?: string | null) {
    const ids = setName ? ofSet : ofAll
    if (!ids) throw new Error('The read failed.')
    return [...ids].map((id) => ({ id }))
  }
  expect((await readSetFirst(read, 'Base Set', 5)).map(({ id }) => id).join('')).toBe(shown)
})
