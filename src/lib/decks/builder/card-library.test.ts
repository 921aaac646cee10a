/*
 * Checks which cards of a small library survive a search text and filters, and which set a stored
 * card gets when the library is read back.
 */
import { expect, test } from 'vitest'
import { stubBrowserStorage } from '../../../../tests/browser-storage.ts'
import { card } from '../test-data/cards'
import { addToLibrary, distinctValues, filterLibrary, NO_FILTERS, readCardLibrary } from './card-library'

const library = [
  card('A', { name: 'Usopp', cost: 0, counter: 1000, color: 'Red-Green' }),
  card('B', { cost: null, counter: 0, type: 'EVENT', set: 'OP-02' }),
  card('C', { counter: 2000, rarity: 'SR' }),
]

// ' a uso' is trimmed and found inside "a usopp", while 'uso.pp a' is no substring of it and
// passes through the word search instead.
test.each([
  [' a uso', {}, 'A'],
  ['uso.pp a', {}, 'A'],
  ['', { color: 'Green' }, 'A'],
  ['', { type: 'Event' }, 'B'],
  ['', { cost: '0' }, 'A'],
  ['', { counter: 'none' }, 'B'],
  ['', { counter: 'any' }, 'AC'],
  ['', { counter: '2000', rarity: 'SR' }, 'C'],
  ['usopp', { set: 'OP-02' }, ''],
])('%j with %j keeps %j', (text, filters, codes) => {
  const kept = filterLibrary(library, text, { ...NO_FILTERS, ...filters })
  expect(kept.map(({ cardCode }) => cardCode).join('')).toBe(codes)
})

test('the filters offer a set once, however the sources of its cards write it', () => {
  stubBrowserStorage()
  // Both codes start with OP05, so reading the library replaces the second card's set name.
  addToLibrary([card('OP05-060', { set: 'OP-05' }), card('OP05-077', { set: 'Awakening of the New Era' })])
  expect(distinctValues(readCardLibrary(), 'set')).toEqual(['OP-05'])
})
