/*
 * Checks the rules for starter-library filters, deck files, the integrity check and saving. The
 * functions that look up, report and store cards and decks are replaced by mocks, so results
 * depend only on the answers that a test queues. The deck-file tests share one exported file and
 * vary it field by field. The integrity and saving tests queue mock answers first, run the real
 * code, then compare both the result and the calls made.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { SaveAttempt } from '@/lib/backend/add-row'
import { getCardByCode } from '@/lib/dozad-cards.functions'
import { reportMissingCards } from '@/lib/dozad-missing-cards.functions'
import type { CardLookup } from '@/lib/one-piece-cards'
import { searchOnePieceCards } from '@/lib/one-piece-cards.functions'
import { saveDeck } from '@/lib/saved-decks.functions'
import type { SavedDeck } from '../publishing/saved-deck'
import { deckFileName, exportDeckJson, importDeckJson, readPastedDeck } from './deck-file'
import { DeckIntegrityError, validateDeckIntegrity } from './deck-integrity'
import { applyFilters, deriveFilterOptions, EMPTY_FILTERS, STARTER_LIBRARY } from './library-deck'
import { saveCheckedDeck } from './save-checked-deck'

// Vitest moves these calls above the imports, so the modules under test receive the mocks too.
vi.mock('@/lib/dozad-cards.functions', () => ({ getCardByCode: vi.fn() }))
vi.mock('@/lib/one-piece-cards.functions', () => ({ searchOnePieceCards: vi.fn() }))
vi.mock('@/lib/dozad-missing-cards.functions', () => ({ reportMissingCards: vi.fn() }))
vi.mock('@/lib/saved-decks.functions', () => ({ saveDeck: vi.fn() }))

// The saving cases count calls and read the last one, so calls from an earlier case must not
// remain. `void` keeps the hook from returning a value, since Vitest runs a function returned from
// `beforeEach` as a cleanup.
beforeEach(() => void vi.resetAllMocks())

test('decks are filtered by the colours in their names', () => {
  // Two starter decks have Black in their names, yet it's expected once, and the colours are in
  // alphabetical order.
  expect(deriveFilterOptions(STARTER_LIBRARY).colors).toEqual([
    'Black',
    'Blue',
    'Green',
    'Purple',
    'Red',
    'Yellow',
  ])
  // A colour matches on either side of the slash. Both decks found here have Black second.
  const black = applyFilters(STARTER_LIBRARY, { ...EMPTY_FILTERS, color: 'Black' })
  expect(black.map(({ deck_name }) => deck_name)).toEqual(['Green/Black Brook', 'Red/Black Sabo'])
})

describe('a deck file', () => {
  // Holds just the fields that the export needs here, hence the cast to `SavedDeck` below.
  const row = {
    deck_name: 'Red/Black Sabo',
    deck_json: { list: '4 OP01-016' },
    visibility: 'public',
    format: 'OP',
  }
  const file = exportDeckJson(row as unknown as SavedDeck)
  // Later spreads win, so `fields` replaces the exported values, and `changed({})` is the file
  // itself as text.
  const changed = (fields: object) => JSON.stringify({ ...file, ...fields })

  test('reads back as it was written', () => {
    expect(importDeckJson(changed({}))).toEqual(file)
    // An unknown visibility doesn't reject the file. It falls back to the most restricted value,
    // so an import can't publish a deck by accident.
    expect(importDeckJson(changed({ visibility: 'everyone' })).visibility).toBe('private')
    // Each run of other characters becomes one hyphen: "../" gives the leading one, " (" the one
    // before "Linlin" and ")" the last. The name can't point to another folder.
    expect(deckFileName('../Big Mom (Linlin)')).toBe('-Big-Mom-Linlin-.deck.json')
  })

  // The text "null" is valid JSON without being an object, so it must fail at the schema marker
  // and not while a field is read. The last case has a `deck_name` that is present but isn't a
  // string.
  test.each([
    ['null', /schema marker/],
    [changed({ schema: 'holvane.saved_deck.v2' }), /schema marker/],
    [changed({ list: '' }), /missing deck_name or list/],
    [changed({ deck_name: { text: 'Sabo' } }), /missing deck_name or list/],
  ])('is rejected if it is invalid (%#)', (text, message) => {
    expect(() => importDeckJson(text)).toThrow(message)
  })

  test('overrides the typed name when pasted, while any other text is read as a list', () => {
    // The third field of the pasted text's own data wins here: the file's name replaces the typed
    // "Mine".
    expect(readPastedDeck(changed({}), 'Mine', 1)).toMatchObject({
      deck_name: 'Red/Black Sabo',
      list: '4 OP01-016',
    })
    // A name of spaces counts as none, so the default is used. The list is kept as typed,
    // including its final line break.
    expect(readPastedDeck('1 OP01-001\n', ' ', 1)).toMatchObject({
      deck_name: 'Imported deck',
      list: '1 OP01-001\n',
    })
  })
})

test('the integrity check asks for each code once, and the card API only as a last resort', async () => {
  // Every lookup has a null code, so the codes in the report can only come from the raw names.
  const deckOf = (...names: string[]) =>
    new Map(
      names.map((rawName): [string, CardLookup] => [rawName, { rawName, code: null, status: 'no_match' }]),
    )
  // Answers are used up in call order: the backend knows the first code asked for, OP01-001, and
  // fails for the others.
  vi.mocked(getCardByCode)
    .mockResolvedValueOnce({} as never)
    .mockRejectedValue(new Error('offline'))
  // Only codes that the backend didn't confirm get here. OP01-002 takes the single match, and
  // OP01-003 meets the failure, which leaves it unresolved without rejecting the whole check.
  vi.mocked(searchOnePieceCards)
    .mockResolvedValueOnce({ status: 'active', matches: [{}] } as never)
    .mockRejectedValue(new Error('offline'))

  const report = await validateDeckIntegrity([
    deckOf('OP01-001', 'OP01-002', 'Nami'),
    deckOf('op01-001 Zoro', 'OP01-003', 'Nami'),
  ])
  // "op01-001 Zoro" adds no second row, because it contains the same code as the first deck's
  // OP01-001. "Nami" has no code to compare, so it gives one null row per deck.
  expect(report.items.map(({ code, inBackend, inExternal }) => [code, inBackend, inExternal])).toEqual([
    ['OP01-001', true, false],
    ['OP01-002', false, true],
    [null, false, false],
    ['OP01-003', false, false],
    [null, false, false],
  ])
  // The two unparseable lines are the "Nami" of each deck.
  expect(new DeckIntegrityError(report).message).toBe(
    'Deck contains unresolved card: OP01-003 · Unparseable deck lines: 2',
  )
})

// Columns are the visibility, the missing codes, whether a save failed before, and the expected
// tags. Undefined tags mark the case in which saving must be refused.
test.each([
  ['public', [], false, []],
  ['public', [], true, ['draft']],
  ['private', ['OP99-001'], false, ['draft']],
  ['featured', ['OP99-001'], false, undefined],
] as const)(
  'a %s deck with the unknown cards %j (failed before: %s) is saved with the tags %j',
  async (visibility, missing, hasFailedBefore, tags) => {
    // After the reset a mock returns undefined, but `saveCheckedDeck` calls `.catch` on this
    // result, so it needs a promise.
    vi.mocked(reportMissingCards).mockResolvedValue({} as never)
    vi.mocked(saveDeck).mockResolvedValue({} as never)
    const deck = {
      deck_name: 'Mine',
      leader_code: null,
      leader_name: null,
      list: '1 OP99-001',
      format: 'OP',
      notes: null,
    }
    const report = { ok: missing.length === 0, items: [], missingCodes: [...missing], unparseableKeys: [] }
    // This `store` runs the insert at once, so the test sees exactly what is passed to `saveDeck`.
    const row = { id: 'new', store: (_table: string, insert: () => unknown) => insert() } as SaveAttempt
    const saving = saveCheckedDeck({ ...deck, visibility }, report, { hasFailedBefore, row })
    if (tags) await saving
    else await expect(saving).rejects.toThrow('Cannot publish: 1 unresolved card(s)')
    // In the refused case `saveDeck` was never called, so `lastCall` is undefined and equals the
    // undefined `tags`.
    expect(vi.mocked(saveDeck).mock.lastCall?.[0].data.tags).toEqual(tags)
    // All codes go into one call. The count equals `missing.length` only because no case has more
    // than one code.
    expect(reportMissingCards).toHaveBeenCalledTimes(missing.length)
  },
)
