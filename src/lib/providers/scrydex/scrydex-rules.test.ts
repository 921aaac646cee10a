/*
 * Pins down the rules for sync status, paging, card matching and price batches with small tables
 * of examples. The functions under test get plain records, and the clock is passed in where time
 * matters, so the results don't depend on a database or the current day. Small builders supply
 * defaults, and neighbouring rows often differ in one fact, which shows what tips the result.
 */
import { expect, test } from 'vitest'
import { resolveSourcePageState } from './cursor'
import { lorcanaStatus, opEnStatus } from './paged-coverage'
import { coverageStatus } from './pokemon/coverage-status'
import { matchToHolvane } from './pokemon/match-ladder'
import { buildPriceSelectionSnapshot, compareScrydexCardOrder } from './pokemon/price-snapshot'

const counts = (expected: number | null, synced: number, priced: number) => ({
  expected_card_count: expected,
  synced_card_count: synced,
  cards_with_prices: priced,
})

/**
 * Seen from the test's fixed clock, prices ran out four days ago and the next try is due in three,
 * so the waiting time is still running.
 */
const FLAGGED = { price_sync_exhausted_at: '2026-01-01', price_sync_retry_after: '2026-01-08' }

// A failed job outranks the counts. Finished price pages make an expansion ready even with 0
// priced cards, but not while cards are missing. The `prices_missing` row moves the retry time
// before the clock: once the wait is over, the flags no longer make prices unavailable.
test.each([
  ['error', counts(9, 0, 0), { last_job_status: 'error' }],
  ['cards_partial', counts(9, 5, 0), { _price_pages_done: true }],
  ['cards_partial_prices_partial', counts(9, 5, 5), {}],
  ['ready', counts(9, 9, 0), { ...FLAGGED, _price_pages_done: true }],
  ['price_unavailable', counts(null, 9, 0), FLAGGED],
  ['prices_missing', counts(9, 9, 0), { ...FLAGGED, price_sync_retry_after: '2026-01-02' }],
  ['raw_ready_graded_unavailable', counts(9, 9, 4), { ...FLAGGED, cards_with_raw_prices: 9 }],
  ['prices_partial', counts(9, 9, 4), { cards_with_raw_prices: 9 }],
])('a Pokémon expansion is %s with %j and %j', (status, figures, facts) => {
  const plain = {
    cards_with_raw_prices: 0,
    last_job_status: null,
    _price_pages_done: false,
    price_sync_exhausted_at: null,
    price_sync_retry_after: null,
  }
  expect(coverageStatus({ ...plain, ...figures, ...facts }, Date.parse('2026-01-05'))).toBe(status)
})

// A finished card walk outweighs the count, so 5 of 9 cards are not partial in the middle rows.
// The last row is where the games differ: with an unknown total and unfinished pages, Lorcana is
// ready but One Piece is not.
test.each([
  [counts(9, 5, 5), false, true, 'cards_partial', 'cards_partial'],
  [counts(9, 5, 0), true, false, 'cards_synced_no_prices', 'cards_synced_no_prices'],
  [counts(9, 5, 2), true, false, 'prices_partial', 'prices_partial'],
  [counts(9, 5, 2), true, true, 'ready', 'ready'],
  [counts(null, 5, 5), false, false, 'ready', 'cards_partial'],
])(
  '%j, cards done %s, prices done %s: Lorcana is %s, One Piece %s',
  (figures, cards, prices, ...statuses) => {
    const row = { ...figures, cards_pages_done: cards, prices_pages_done: prices }
    expect([lorcanaStatus(row), opEnStatus(row)]).toEqual(statuses)
  },
)

// The page size is 50 throughout. Page 2 with 30 of 120 cards lacks 20, whereas page 3 with 20 is
// complete, as 100 + 20 = 120. An empty page 2 that claims a total of 0 lacks all 50 if the
// catalogue knows of 120 cards. A catalogue count that is one higher than the response's total
// doesn't keep page 3 from being the last.
test.each<
  [page: number, returned: number, total: number | null, count: number | null, done: boolean, lacking: number]
>([
  [2, 30, 120, null, false, 20],
  [3, 20, 120, null, true, 0],
  [4, 50, null, null, false, 0],
  [4, 49, null, null, true, 0],
  [1, 0, 0, null, true, 0],
  [2, 0, 0, 120, false, 50],
  [4, 0, 120, 121, true, 0],
  [2, 50, 100, 120, false, 0],
  [3, 20, 120, 121, true, 0],
])(
  'page %i with %i cards, of %s in the response and %s in the catalogue',
  (page, returned, total, count, done, lacking) => {
    // An unknown total is left out of the answer instead of being sent as null.
    const answer = total === null ? {} : { total_count: total }
    expect(resolveSourcePageState(answer, page, 50, returned, count)).toMatchObject({ done, lacking })
  },
)

const ours = (card_id: string, more?: object) => ({
  card_id,
  language: 'en',
  set_id: 's1',
  set_name: 'Set',
  number: '4',
  name: 'Mew',
  ...more,
})

// The underscore in "Mew_" is a wildcard in SQL patterns, so "Mew2" would match if the name were
// used as one. The last two rows differ just in the name: number 004 links the card when the name
// fits, and is not enough when it doesn't.
test.each([
  ['an existing link is kept', 'old', [ours('a')], 'old', 'existing'],
  ['two candidates are no match', null, [ours('a'), ours('b')], null, 'low'],
  [
    'the printed number decides between several candidates',
    null,
    [ours('a'), ours('b'), ours('c', { number: '4/9' })],
    'c',
    'set_number',
  ],
  ['the name fits in any language', null, [ours('a', { language: 'jp', name: 'MEW_' })], 'a', 'name_number'],
  ['a name is not used as a pattern', null, [ours('a', { language: 'jp', name: 'Mew2' })], null, 'low'],
  [
    'a Japanese number has leading zeros in our catalogue',
    null,
    [ours('a', { language: 'jp', set_id: 'jp-s1', number: '004', name: 'Mew_' })],
    'a',
    'name_number',
    'JA',
  ],
  [
    'a Japanese number may be that of the Pokémon',
    null,
    [ours('a', { language: 'jp', set_id: 'jp-s1', number: '004' })],
    null,
    'low',
    'JA',
  ],
])('matching: %s', (_, link, catalogue, holvaneCardId, confidence, language_code = 'EN') => {
  // Rows without a sixth value test an English card, because `language_code` defaults to "EN".
  const expansion = { id: 's1', name: 'Set' }
  const card = { name: 'Mew_', number: 4, printed_number: '4/9', expansion, language_code }
  expect(matchToHolvane(card, link, catalogue)).toEqual({ holvaneCardId, confidence })
})

// Binder order is 2, 2a, TG05, 10: the number counts before the letters, so TG05 sorts as 5.
test('a batch takes cards in binder order, and graded ones only when no raw price is missing', () => {
  const cards = ['10', 'TG05', '2a', '2']
    .map((number) => ({ scrydex_id: number, number, name: null, holvane_card_id: null }))
    .sort(compareScrydexCardOrder)
  // Marks the given cards as having a raw price and asks for a batch of at most 3. With 2 and TG05
  // priced, just two cards are left to choose; with all four priced, the batch turns to graded
  // prices and stops before 10.
  const select = (...rawPriced: string[]) => {
    const prices = rawPriced.map((id) => ({ scrydex_card_id: id, price_type: 'raw', company: '', grade: '' }))
    const { selectedMode, selectedCards } = buildPriceSelectionSnapshot(cards, prices, 3)
    return [selectedMode, ...selectedCards.map((card) => card.number)]
  }
  expect(select('2', 'TG05')).toEqual(['raw', '2a', '10'])
  expect(select('2', '2a', 'TG05', '10')).toEqual(['graded', '2', '2a', 'TG05'])
})
