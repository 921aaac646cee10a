/*
 * Exercises the saving, migrating, handing over and reopening of decks against a stubbed browser
 * storage, which is replaced before each test. Most tests save through `saveDeck` and then check
 * what a later read returns, or look at the raw stored text. Decks pass between their stored form,
 * which has a list, and the working form that the builder edits, so several tests depend on which
 * of list and cards wins when the two disagree.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { stubBrowserStorage } from '../../../../tests/browser-storage.ts'
import { findPrint, readList } from '../read-list'
import { card, ZORO } from '../test-data/cards'
import { countCards, toStoredDeck, toWorkingDeck } from '../working-deck'
import { LEGACY_BUILDER_KEY, LEGACY_SHARED_KEY, MIGRATED_FLAG } from './earlier-formats'
import { consumeActiveDeck, deleteDeck, getAllDecks, getDeck, saveDeck, setActiveDeck } from './holvane-decks'
import { DECKS_KEY } from './local-deck'
import { restoreOpenDeck, saveOpenDeck, takeOtherTabsChanges } from './open-deck'

let storage: ReturnType<typeof stubBrowserStorage>
beforeEach(() => {
  storage = stubBrowserStorage()
  // `saveDeck` stamps decks with `Date.now()`, so a frozen clock lets tests compare times exactly,
  // such as 1000 here.
  vi.useFakeTimers({ now: 1000 })
})
afterEach(() => vi.useRealTimers())

const cards = { leader: ZORO, entries: [{ card: card('OP01-016'), qty: 4 }] }
/**
 * The list that is generated from `cards`, with the Leader first.
 */
const LIST = '1 OP01-001 Roronoa Zoro\n4 OP01-016 Nami'
const tags = { nami: ['Searcher'] }
const deck = (id: string, tcg = 'onepiece') => ({ id, name: id, tcg })

test('a save keeps the fields that another tool added, and updates the legacy copy', () => {
  // A blank list counts as missing, so the list is generated from the cards.
  expect(saveDeck({ ...deck('a'), ...cards, list: ' ' }).list).toBe(LIST)
  saveDeck(deck('b', 'generic'))
  vi.setSystemTime(2000)
  // `createdAt` is passed along because `saveDeck` would otherwise set it to 2000. The passed
  // `updatedAt` of 1 is overwritten, and the omitted Leader and entries come from the first save.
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
  // The legacy copy follows the order of first save, not of last change, and carries no Leader or
  // entries. Deck b has no `tags` key, since JSON drops undefined values.
  expect(JSON.parse(storage.items.get(LEGACY_SHARED_KEY)!)).toEqual([
    { ...deck('a'), list: '4 Nami', tags, savedAt: 2000 },
    { ...deck('b', 'generic'), list: '', savedAt: 1000 },
  ])
})

// The second save brings only a list, so the stored record still holds the old Leader and entries.
// `toWorkingDeck` notices that they no longer generate this list and reads the list instead. Nami
// is found among the old cards, while Sanji is not and stays as unread text.
test('a changed list replaces the stored cards, and saves keep its unread lines', () => {
  saveDeck({ ...deck('a'), ...cards })
  saveDeck({ ...deck('a'), list: 'Characters (6)\n2 Nami (OP01-016)\n4 OP01-013 Sanji' })
  const edited = toWorkingDeck(getDeck('a')!)
  expect(edited).toMatchObject({
    leader: null,
    entries: [{ card: { cardCode: 'OP01-016' }, qty: 2 }],
    unreadList: '4 OP01-013 Sanji',
  })
  // 2 copies of Nami plus 4 unread copies of Sanji.
  expect(countCards(edited)).toBe(6)
  // The unread line is appended to the generated list and also stored as `unreadList`, so the next
  // read finds cards and list in agreement and reuses the cards.
  expect(saveDeck(toStoredDeck(edited)).list).toBe('2 OP01-016 Nami\n4 OP01-013 Sanji')
  expect(toWorkingDeck(getDeck('a')!)).toMatchObject({
    entries: edited.entries,
    unreadList: edited.unreadList,
  })
})

test.each(['OP01-016', 'P-001'])('alternative prints of %s stay apart when a list is read anew', (code) => {
  const prints = [card(code), card(`${code}_P1`)].map((print) => ({ card: print, qty: 2 }))
  saveDeck({ ...deck('a'), entries: prints })
  // The new order and the quantity of 3 force a fresh read, in which each code must find its own
  // print.
  saveDeck({ ...deck('a'), list: `2 ${code}_P1 Nami\n3 ${code}` })
  expect(toWorkingDeck(getDeck('a')!).entries).toEqual([prints[1], { ...prints[0], qty: 3 }])
})

test('a list saved over another deck keeps the prints of the deck that it comes from', () => {
  const prints = [card('OP01-016'), card('OP01-016_P1')].map((print) => ({ card: print, qty: 2 }))
  const plain = card('OP01-016')
  const lookups = {
    'OP01-016': { rawName: '', code: '', status: 'matched' as const, card: plain, candidates: [plain] },
  }
  // The `_P1` print exists only in the first deck. The deck being replaced and the lookup know
  // just the plain card.
  const find = findPrint([{ entries: prints }, { entries: [{ card: plain, qty: 4 }] }], lookups)
  expect(readList('2 OP01-016 Nami\n2 OP01-016_P1 Nami', find).entries).toEqual(prints)
})

test('the deck open in the builder adopts changes of other tools, and keeps its own edits', () => {
  const stored = saveDeck({ ...deck('a'), ...cards, publishedBy: 'member' })
  const entries = [{ card: card('OP01-016'), qty: 3 }]
  saveOpenDeck({ ...toWorkingDeck(stored), entries })
  // This save still has the stored quantity of 4. Entries that are equal before and after it don't
  // count as a change, so the unsaved quantity of 3 survives and only the name is adopted.
  saveDeck({ ...stored, name: 'Renamed' })
  saveDeck(deck('b'))
  expect(restoreOpenDeck()).toMatchObject({ name: 'Renamed', entries, publishedBy: 'member' })
  // Here the list itself changes the quantity from 4 to 2, which does replace the unsaved 3.
  saveDeck({ ...stored, list: '1 OP01-001\n2 OP01-016', publishedBy: null })
  expect(restoreOpenDeck()).toMatchObject({ leader: ZORO, entries: [{ qty: 2 }], publishedBy: null })
})

test('a deck opened in another tab discards no unsaved cards, and changes saved there are adopted', () => {
  const open = { ...toWorkingDeck(saveDeck(deck('a'))), entries: cards.entries }
  saveOpenDeck(open)
  const goBack = storage.openTab()
  expect(restoreOpenDeck()).toMatchObject({ id: 'a', entries: open.entries })
  saveOpenDeck(toWorkingDeck(saveDeck(deck('b'))))
  // Deck b is now the open one in this tab and the last edited one, so this save updates neither
  // copy. The first tab finds the new name only on its return, by comparing its remembered saved
  // version with the stored deck.
  saveDeck({ ...deck('a'), name: 'Renamed' })
  expect(restoreOpenDeck()?.id).toBe('b')
  goBack()
  expect(restoreOpenDeck()).toMatchObject({ id: 'a', name: 'Renamed', entries: open.entries })
})

test('saving a deck throws when the browser storage is full', () => {
  // `saveDeck` logs the error before it rethrows it, which would clutter the test output.
  vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  storage.isFull = true
  expect(() => saveDeck(deck('a'))).toThrow()
})

test('the active deck is handed over once, and forgotten only when it is deleted itself', () => {
  for (const id of ['a', 'b']) saveDeck(deck(id))
  setActiveDeck('a')
  deleteDeck('b')
  expect([consumeActiveDeck()?.id, consumeActiveDeck()]).toEqual(['a', null])

  setActiveDeck('a')
  deleteDeck('a')
  // Saving the same id again shows that the mark itself is gone. Otherwise null could just mean
  // that the deck wasn't found.
  saveDeck(deck('a'))
  expect(consumeActiveDeck()).toBeNull()
})

test('decks in older formats are imported once the storage has room, and replace no deck', () => {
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
  // For the deck in both old stores, the builder's name and cards win, while the tester adds its
  // tags and the later time, 9 instead of 6. The deck without a time gets the current one, 1000.
  expect(getAllDecks()).toEqual([
    { ...deck('text'), list: '', createdAt: 1000, updatedAt: 1000 },
    { ...deck('both'), name: 'Built', ...cards, list: LIST, tags, createdAt: 5, updatedAt: 9 },
    kept,
  ])
  expect(storage.items.get(MIGRATED_FLAG)).toBe('1')
  // The builder's old store still contains this deck, and only the flag keeps it from being
  // imported again.
  deleteDeck('both')
  expect(getDeck('both')).toBeNull()
})

test('a rename in another tab reaches the open builder, whose unsaved cards stay', () => {
  const stored = saveDeck({ ...deck('a'), ...cards })
  // Has to be read before the rename, as the change is found by comparing both versions.
  const oldValue = storage.items.get(DECKS_KEY)
  const open = { ...toWorkingDeck(stored), entries: [{ card: card('OP01-016'), qty: 2 }] }
  saveDeck({ ...stored, name: 'Renamed' })
  const event = { key: DECKS_KEY, oldValue, newValue: storage.items.get(DECKS_KEY) } as StorageEvent
  expect(takeOtherTabsChanges(open, event)).toMatchObject({ name: 'Renamed', entries: open.entries })
})
