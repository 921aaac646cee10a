import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { stubBrowserStorage } from '../../../../tests/browser-storage.ts'
import { card, ZORO } from '../test-data/cards'
import { LEGACY_BUILDER_KEY, LEGACY_SHARED_KEY, MIGRATED_FLAG } from './earlier-formats'
import { consumeActiveDeck, deleteDeck, getAllDecks, getDeck, saveDeck, setActiveDeck } from './holvane-decks'
import { DECKS_KEY } from './local-deck'

let storage: ReturnType<typeof stubBrowserStorage>
beforeEach(() => {
  storage = stubBrowserStorage()
  vi.useFakeTimers({ now: 1000 })
})
afterEach(() => vi.useRealTimers())

const cards = { leader: ZORO, entries: [{ card: card('OP01-016'), qty: 4 }] }
const LIST = '1 OP01-001 Roronoa Zoro\n4 OP01-016 Nami'
const tags = { nami: ['Searcher'] }
const deck = (id: string, tcg = 'onepiece') => ({ id, name: id, tcg })

test("one tool's save keeps what another one added, and the mirror follows", () => {
  expect(saveDeck({ ...deck('a'), ...cards, list: ' ' }).list).toBe(LIST)
  saveDeck(deck('b', 'generic'))
  vi.setSystemTime(2000)
  saveDeck({ ...deck('a'), list: '4 Nami', tags, createdAt: 1000, updatedAt: 1 })

  expect(getDeck('a')).toEqual({
    ...deck('a'),
    ...cards,
    list: '4 Nami',
    tags,
    createdAt: 1000,
    updatedAt: 2000,
  })
  expect(getAllDecks().map(({ id }) => id)).toEqual(['a', 'b'])
  expect(getAllDecks('generic').map(({ id }) => id)).toEqual(['b'])
  expect(JSON.parse(storage.items.get(LEGACY_SHARED_KEY)!)).toEqual([
    { ...deck('a'), list: '4 Nami', tags, savedAt: 2000 },
    { ...deck('b', 'generic'), list: '', savedAt: 1000 },
  ])
})

test('a deck that the browser does not keep is not reported as saved', () => {
  vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  storage.isFull = true
  expect(() => saveDeck(deck('a'))).toThrow()
})

test('a hand-off is taken once, and ends with its deck only', () => {
  for (const id of ['a', 'b']) saveDeck(deck(id))
  setActiveDeck('a')
  deleteDeck('b')
  expect([consumeActiveDeck()?.id, consumeActiveDeck()]).toEqual(['a', null])

  setActiveDeck('a')
  deleteDeck('a')
  saveDeck(deck('a'))
  expect(consumeActiveDeck()).toBeNull()
})

test('earlier formats are merged in once there is room, and replace no deck', () => {
  const put = (key: string, value: unknown) => storage.items.set(key, JSON.stringify(value))
  const kept = { ...deck('kept'), list: '4 Usopp', createdAt: 1, updatedAt: 1 }
  put(DECKS_KEY, [kept])
  put(LEGACY_BUILDER_KEY, [
    { id: 'both', name: 'Built', ...cards, createdAt: 5, updatedAt: 6 },
    { name: 'No id' },
  ])
  put(LEGACY_SHARED_KEY, [
    { id: 'both', name: 'Tested', list: 'other', tags, savedAt: 9 },
    { id: 'kept', name: 'Older', list: 'older', savedAt: 99 },
    { id: 'text', name: 'text' },
  ])
  storage.isFull = true
  expect(getAllDecks()).toEqual([kept])

  storage.isFull = false
  expect(getAllDecks()).toEqual([
    { ...deck('text'), list: '', createdAt: 1000, updatedAt: 1000 },
    { ...deck('both'), name: 'Built', ...cards, list: LIST, tags, createdAt: 5, updatedAt: 9 },
    kept,
  ])
  expect(storage.items.get(MIGRATED_FLAG)).toBe('1')
  deleteDeck('both')
  expect(getDeck('both')).toBeNull()
})
