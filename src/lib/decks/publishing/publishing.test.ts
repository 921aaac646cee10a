/*
 * Tests the publishing helpers and the server's list check with small hand-made rows. The lists
 * for the server check come from a local listOf, which writes Zoro as the Leader plus the given
 * number of main-deck cards. The clone test replaces both the browser storage and the card lookup.
 */
import { expect, test, vi } from 'vitest'
import type { NormalizedCard } from '@/lib/dozad-cards'
import { resolveDeck } from '@/lib/one-piece-cards'
import { stubBrowserStorage } from '../../../../tests/browser-storage.ts'
import { buildSharedList } from '../deck-list-text'
import { getDeck, saveDeck } from '../store/holvane-decks'
import { card, playsets, ZORO } from '../test-data/cards'
import { countCards, emptyDeck, toWorkingDeck } from '../working-deck'
import { addCardsToClone } from './add-cards-to-clone'
import {
  ALL_PUBLIC_DECKS,
  extractColors,
  filterPublicDecks,
  toLocalClone,
  uniqueCardCount,
} from './public-decks'
import { validatePublishablePayload } from './publish-check'
import { toPublishRequest } from './publish-request'
import type { SavedDeck } from './saved-deck'

// Vitest hoists this call above the imports, so addCardsToClone gets the mock too and no lookup
// reaches the network.
vi.mock('@/lib/one-piece-cards', () => ({ resolveDeck: vi.fn() }))

const listOf = (total: number) => buildSharedList({ leader: ZORO, entries: playsets(total) })

// The first row passes with five copies of the Leader, because they don't count towards the 50
// cards. The row with 149 cards shows that the total is checked before the copies, as 99 copies
// would fail as well. In the last row, 49 cards plus one make 50, so only the fifth OP02-001 is
// wrong.
test.each([
  [`${listOf(50)}\n4 op01-001`, undefined],
  [`${listOf(48)}\r\nP-001 x2`, undefined],
  [' ', 'Deck list is empty.'],
  [`${listOf(49)}\n1x OP09-001 Nami`, undefined],
  [`${listOf(49)}\n4x Nami (OP09-001)`, 'Main deck must have exactly 50 cards (found 53).'],
  [`${listOf(50)}\n99xZZ10-10`, 'Main deck must have exactly 50 cards (found 149).'],
  [`${listOf(50)}\n99 OP01-001`, 'OP01-001 has 100 copies (max 50).'],
  [`${listOf(49)}\n1 op02-001`, 'OP02-001 has 5 copies (max 4).'],
])('the server judges list %#', (list, reason) => {
  // toEqual ignores undefined values, so a passing verdict needs no reason key.
  expect(validatePublishablePayload({ leader_code: 'OP01-001', deck_json: { list } })).toEqual({
    ok: !reason,
    reason,
  })
})

test('typed values replace those of the published copy, and tags are cleaned up', () => {
  const copy = { id: 'row', notes: 'Mulligan', format: 'EB', tags: ['slow'], is_anonymous: true } as SavedDeck
  const kept = { existing_snapshot_id: 'row', format: 'EB', is_anonymous: true }
  expect(toPublishRequest(emptyDeck(), copy, {})).toMatchObject({
    ...kept,
    notes: 'Mulligan',
    tags: ['slow'],
  })
  // Blank values still replace the copy's: the notes become null, not Mulligan. A blank name falls
  // back to the deck's own.
  const typed = { name: ' ', notes: ' ', tags: ' aggro, ,control ,,' }
  expect(toPublishRequest(emptyDeck(), copy, typed)).toMatchObject({
    ...kept,
    deck_name: 'Untitled Deck',
    notes: null,
    tags: ['aggro', 'control'],
  })
})

test('a row’s colours and cards are read from its texts', () => {
  // Redhead doesn't count because only whole words match, and the red tag repeats a colour already
  // found in the name.
  expect(extractColors('RED/green Redhead', ['red', 'Black'])).toEqual(['Red', 'Green', 'Black'])
  expect(uniqueCardCount('Leader:\n1 OP01-001 Zoro\r\n4 op01-013\n2 OP01-013\n4 Nami\n12 OP01-013')).toBe(3)
})

test('a cloned deck gets its cards once they are found, unless it was edited since then', async () => {
  stubBrowserStorage()
  const found = (one: NormalizedCard) => ({
    rawName: '',
    code: null,
    status: 'matched' as const,
    card: one,
    candidates: [],
  })
  // There is no lookup for Sanji, so that line must stay in unreadList.
  const lookups = { 'OP01-001': found(ZORO), 'OP01-016': found(card('OP01-016')) }
  vi.mocked(resolveDeck).mockResolvedValue({ lookups, dbStatus: 'active' })
  const deck_json = { list: '1 OP01-001 Zoro\n4 OP01-016 Nami\n4 Sanji' }
  const clones = ['kept', 'changed'].map((id) =>
    saveDeck(toLocalClone({ id, deck_name: id, deck_json } as unknown as SavedDeck, 1)),
  )
  // The loop below still passes the clone from before this change, so addCardsToClone sees a
  // different stored list and saves nothing.
  saveDeck({ ...clones[1]!, list: '4 Nami' })
  for (const clone of clones) await addCardsToClone(clone)

  const [kept, changed] = clones.map(({ id }) => toWorkingDeck(getDeck(id)!))
  expect(kept).toMatchObject({ leader: ZORO, entries: [{ qty: 4 }], unreadList: '4 Sanji' })
  // Four found copies of OP01-016 plus four unread ones of Sanji; the Leader isn't counted.
  expect(countCards(kept!)).toBe(8)
  expect(changed).toMatchObject({ leader: null, entries: [], unreadList: '4 Nami' })
})

test.each([
  [{ text: 'monkey d luffy rush' }, ['Red Rush']],
  [{ color: 'Blue' }, ['Control']],
  [{ leader: 'Monkey.D.Luffy' }, ['Red Rush']],
  [{ sort: 'leader' }, ['Control', 'Red Rush']],
  [{}, ['Red Rush', 'Control']],
])('the filters %j show %j', (filters, names) => {
  // Control is blue only through its tag. Its missing leader name sorts as empty text, so it comes
  // first by leader.
  const decks = [
    { deck_name: 'Red Rush', leader_name: 'Monkey.D.Luffy', tags: [] },
    { deck_name: 'Control', leader_name: null, tags: ['blue'] },
  ] as SavedDeck[]
  expect(filterPublicDecks(decks, { ...ALL_PUBLIC_DECKS, ...filters }).map((deck) => deck.deck_name)).toEqual(
    names,
  )
})
