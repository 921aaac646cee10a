/*
 * Applies single edits to small decks and compares the changes, notice or question that come back.
 * The table covers the limits of 50 cards and 4 copies and which of the two wins when both apply.
 * The other tests cover removal at zero copies, placeholders that give way to real cards, and an
 * import that mixes both.
 */
import { expect, test } from 'vitest'
import { type DeckCards, type DeckEntry, totalMain } from '../deck'
import { card, placeholder, playsets, ZORO } from '../test-data/cards'
import { type DeckEdit, editDeck } from './edit-deck'

const PLAYSET = card('OP02-001')
const NEW = card('OP09-001')
const OTHER_LEADER = card('OP01-002', { name: 'Law', type: 'Leader' })
const FULL = 'Main deck is at 50 cards.'

const deckOf = (...entries: DeckEntry[]): DeckCards => ({ leader: null, entries })

// With 50 cards and a playset of OP02-001, 'add' reports the full deck but 'increase' asks about
// the copy limit, because they check in opposite orders.
test.each<[cards: number, edit: DeckEdit, outcome: { total?: number; notice?: string; question?: string }]>([
  [49, { type: 'add', card: NEW }, { total: 50 }],
  [50, { type: 'add', card: NEW }, { notice: FULL }],
  [49, { type: 'add', card: PLAYSET }, { question: 'copyLimit' }],
  [50, { type: 'add', card: PLAYSET }, { notice: FULL }],
  [50, { type: 'increase', card: PLAYSET }, { question: 'copyLimit' }],
  [50, { type: 'increase', card: card('OP02-013') }, { notice: FULL }],
  [50, { type: 'confirmCopyOverride', card: PLAYSET }, { notice: FULL }],
  [
    4,
    { type: 'confirmCopyOverride', card: PLAYSET },
    { total: 5, notice: 'Override: OP02-001 now exceeds 4 copies (testing only).' },
  ],
  [4, { type: 'confirmCopyOverride', card: NEW }, {}],
  [55, { type: 'decrease', card: PLAYSET }, { total: 54 }],
  [50, { type: 'add', card: OTHER_LEADER }, { question: 'replaceLeader' }],
  [50, { type: 'add', card: ZORO }, { notice: 'Leader set: Roronoa Zoro' }],
])('an edit of a deck with %i cards (case %#)', (cards, edit, expected) => {
  const { changes, notice, question } = editDeck({ leader: ZORO, entries: playsets(cards) }, edit)
  // Stays undefined when the edit leaves the entries alone, and `toEqual` ignores undefined
  // properties, so a row names just what it expects.
  const total = changes?.entries && totalMain({ entries: changes.entries })
  expect({ total, notice: notice?.text, question: question?.about }).toEqual(expected)
})

test('removing the last copy removes the entry', () => {
  expect(editDeck(deckOf(...playsets(1)), { type: 'decrease', card: PLAYSET }).changes).toEqual({
    entries: [],
  })
})

test.each(['attach', 'add'] as const)(
  '%s puts a card in place of its placeholder, also in a full deck',
  (type) => {
    // 3 + 47 copies fill the deck, yet the swap is allowed because it leaves the total at 50.
    const { changes } = editDeck(deckOf(placeholder('OP09-001', 3), ...playsets(47)), { type, card: NEW })
    expect(changes?.entries).toEqual([{ card: NEW, qty: 3 }, ...playsets(47)])
  },
)

test('an import sets its first Leader, merges cards by code and ignores the limits', () => {
  const preview = {
    matched: [ZORO, OTHER_LEADER, NEW].map((found) => ({ card: found, qty: 4 })),
    unknown: [{ code: 'X', qty: 2 }],
  }
  // X grows from 1 to 3 and OP09-001 from 3 to 7. ZORO takes the empty Leader slot, so
  // OTHER_LEADER lands among the entries.
  const { changes, notice } = editDeck(deckOf(placeholder('X', 1), placeholder('OP09-001', 3)), {
    type: 'import',
    preview,
  })
  expect(changes).toEqual({
    leader: ZORO,
    entries: [placeholder('X', 3), { card: NEW, qty: 7 }, { card: OTHER_LEADER, qty: 4 }],
  })
  expect(notice?.text).toBe('Imported 3 matched, 1 unknown.')
})
