/*
 * Runs the same decks through functions that judge them separately, so that a change to one shows
 * up against the others. Small sets of entries go through colours, statistics and grouping, then
 * whole decks go through the builder, the publish check and the profile side by side. The rest
 * turns decks into text and stored records and back, and pins the ages at which the wording
 * changes.
 */
import { expect, test } from 'vitest'
import { checkPublishable, validateDeck } from './builder/deck-validation'
import { cardColors, type DeckCards, type DeckEntry, groupEntries } from './deck'
import { buildExportList } from './deck-list-text'
import { computeDeckStats } from './deck-stats'
import { shortAge, timeAgo } from './deck-wording'
import { checkLegality } from './profile/legality'
import { card, placeholder, playsets, ZORO } from './test-data/cards'
import { copyOfDeck, toStoredDeck, toWorkingDeck } from './working-deck'

// In the first row the colours are themselves an array, whose number is skipped. "Red & red" keeps
// only the first spelling, because duplicates are compared in lower case.
test.each([
  [
    ['Red', 'Green/Blue', 7],
    ['Red', 'Green', 'Blue'],
  ],
  ['Red & red', ['Red']],
  ['Red-Green', ['Red', 'Green']],
  [null, []],
])('the colours of %j are %j', (color, colors) => {
  expect(cardColors({ color })).toEqual(colors)
})

test('statistics count copies, and a placeholder only in the total', () => {
  const entries = [
    { card: card('A', { cost: 10, counter: 2000, color: 'Red/Blue' }), qty: 1 },
    { card: card('B', { cost: 0, counter: 500 }), qty: 2 },
    { card: card('C', { cost: 1, type: 'Event' }), qty: 3 },
    { card: card('D', { cost: null, type: 'Stage', counter: 1000 }), qty: 4 },
    { card: { ...ZORO, cost: null }, qty: 1 },
    placeholder('E', 5),
  ]
  // The average is (10 × 1 + 0 × 2 + 1 × 3) / 6: the Stage and the Leader have no cost, so their
  // copies are missing from the divisor too. `noCounter` is B's 2 copies, as 500 falls in neither
  // counter group, plus 1 for ZORO. The kinds add up to 15, not 16, because a Leader among the
  // entries is of kind "Other".
  expect(computeDeckStats(entries)).toMatchObject({
    total: 16,
    counts: { Character: 3, Event: 3, Stage: 4, Unknown: 5 },
    colors: new Map(Object.entries({ Red: 11, Blue: 1, Green: 1 })),
    curve: { '0–1': 5, '2': 0, '7+': 1 },
    avgCost: 13 / 6,
    counter1k: 4,
    counter2k: 1,
    noCounter: 3,
  })
  // C and D are left out because the order names neither Event nor Stage. B costs 0 and so comes
  // before A, which costs 10.
  const groups = groupEntries(entries, ['Character', 'Other', 'Unknown'])
  expect(groups.map((group) => group.entries.map(({ card }) => card.cardCode))).toEqual([
    ['B', 'A'],
    ['OP01-001'],
    ['E'],
  ])
})

const led = (...entries: DeckEntry[]): DeckCards => ({ leader: ZORO, entries })
const exactly = (count: number) => `Main deck must be exactly 50 cards (currently ${count}).`

// At 49 cards the size issue is only a warning and stays out of the publish errors; at 52 it is an
// error and appears there beside the publish check's own message. For the off-colour card the
// builder counts one entry, but the profile counts 5 copies. Unresolved cards block publishing
// although the profile still calls the deck legal.
test.each([
  {
    name: 'a legal deck',
    deck: led(...playsets(50)),
    status: 'Legal',
    builder: [],
    publish: [],
    profile: [],
    legal: true,
  },
  {
    name: 'a short deck',
    deck: led(...playsets(49)),
    status: 'Incomplete',
    builder: ['Main deck is 49 / 50.'],
    publish: [exactly(49)],
    profile: ['Main deck is 49 / 50.'],
    legal: true,
  },
  {
    name: 'a long deck without a Leader',
    deck: { leader: null, entries: playsets(52) },
    status: 'Incomplete',
    builder: ['No Leader selected.', 'Main deck is 52 / 50.'],
    publish: ['Leader is required.', exactly(52), 'No Leader selected.', 'Main deck is 52 / 50.'],
    profile: ['No Leader selected.', 'Main deck is 52 / 50.'],
    legal: false,
  },
  {
    name: 'five off-colour copies',
    deck: led(...playsets(45), { card: card('OP09-001', { color: 'Blue' }), qty: 5 }),
    status: 'Needs Fixing',
    builder: [
      'OP09-001 has 5 copies — exceeds max 4 (override).',
      "1 card don't share a color with the Leader.",
    ],
    publish: [],
    profile: ['OP09-001: 5 copies (max 4).', '5 off-color card(s) for Leader colors.'],
    legal: false,
  },
  {
    name: 'unresolved cards',
    deck: led(...playsets(46), placeholder('A', 3), placeholder('B', 1)),
    status: 'Needs Fixing',
    builder: ['4 unresolved cards. Search the code to attach DB data.'],
    publish: ['Resolve all unknown cards first.'],
    profile: ['4 unresolved card(s).'],
    legal: true,
  },
])('builder, publish check and profile each judge $name', ({ deck, name: _, ...expected }) => {
  // The publish check needs both the statistics and the builder's result, so these come first.
  const stats = computeDeckStats(deck.entries)
  const validation = validateDeck(deck, stats)
  const legality = checkLegality(deck)
  expect({
    status: validation.status,
    builder: validation.issues.map(({ msg }) => msg),
    publish: checkPublishable(deck, stats, validation).errors,
    profile: legality.issues.map(({ msg }) => msg),
    legal: legality.legal,
  }).toEqual(expected)
})

test('an export has a heading only for what the deck holds', () => {
  expect(buildExportList(led())).toBe('Leader:\n1 OP01-001 Roronoa Zoro')
  // The blank line comes from the empty string after the Leader's line. Without a deck section,
  // trimming removes it, as the case above shows.
  expect(buildExportList(led(...playsets(2)))).toMatch(/Zoro\n\nDeck:\n2 OP02-001 Nami$/)
  expect(buildExportList({ leader: null, entries: [], unreadList: '4 Usopp' })).toBe('Deck:\n4 Usopp')
})

test('an unread list survives saves and copies, and a copy does not count as published', () => {
  const stored = { id: 'a', name: 'Red', tcg: 'onepiece', list: '4 Nami', createdAt: 1, updatedAt: 1 }
  const deck = toWorkingDeck({ ...stored, publishedBy: 'member' })
  expect(toStoredDeck(copyOfDeck(deck))).toMatchObject({
    name: 'Red (Copy)',
    list: '4 Nami',
    publishedBy: null,
  })
  // Saving twice must neither lose the unread line nor repeat the Leader's line that the first
  // save put into the list.
  const savedTwice = toStoredDeck(toWorkingDeck(toStoredDeck({ ...deck, leader: ZORO })))
  expect(savedTwice).toMatchObject({ list: '1 OP01-001 Roronoa Zoro\n4 Nami', publishedBy: 'member' })
})

// A negative age, as from a clock that runs ahead, still reads "just now". Units are rounded down,
// so 3599 seconds are 59 minutes, and one second short of 30 days is 29 days.
test.each([
  [-300, 'just now'],
  [59, 'just now'],
  [3599, '59m ago'],
  [3600, '1h ago'],
  [86_400 * 30 - 1, '29d ago'],
])('%i seconds read "%s"', (seconds, text) => {
  expect(timeAgo(0, seconds * 1000)).toBe(text)
})

test('only a local deck’s age turns into a date', () => {
  // Exactly 30 days is already too old for an age. The date shown is that of the moment itself,
  // here 0, not of `now`.
  expect(timeAgo(0, 30 * 86_400_000)).toBe('1/1/70')
  expect(shortAge(0, 400 * 86_400_000)).toBe('400d ago')
})
