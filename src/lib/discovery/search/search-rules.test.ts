/*
 * Pins down how codes are normalised, how matches are ranked and where cards link to, with exact
 * values for the rules that the search depends on.
 */
import { expect, test } from 'vitest'
import { linkToCard, normCode, rankDecks, rankText } from './search-rules'

// In "prb-01001a", no separator splits the digits 01001, so the last three are the number. In
// "sv125" this would leave no set, so the set keeps the 1.
test.each([
  ['OP09-093', 'OP09-093'],
  ['op09 093', 'OP09-093'],
  ['op 09 093', 'OP09-093'],
  ['op09093', 'OP09-093'],
  ['prb-01001a', 'PRB01-001A'],
  ['sv125', 'SV1-25'],
  ['Luffy', null],
  ['P-001', null],
  ['151', null],
])('"%s" is the code %s', (text, code) => {
  expect(normCode(text)).toBe(code)
})

test('the earlier and the more whole a match, the higher it ranks', () => {
  const names = ['LUFFY', 'Luffy-Tarou', 'Red Luffy', 'Monkey.D.Luffy', 'Zoro', null]
  expect(names.map((name) => rankText(name, 'luffy'))).toEqual([100, 80, 60, 40, 10, 10])
})

test('each card leads to the hub of its game', () => {
  expect(linkToCard({ code: 'sv1-25', name: 'Pikachu' }).params).toEqual({ cardId: 'sv1-25' })
  expect(linkToCard({ code: 'OP01-001', name: '' }).params).toEqual({
    game: 'one-piece',
    slug: 'op01-001-card',
  })
})

test('decks rank by their name, archetypes by theirs and then by their size', () => {
  const deck = (id: string, deck_name: string, leader_name: string | null) => ({
    ...{ id, deck_name, leader_name },
    ...{ leader_code: null, format: null, updated_at: '' },
  })
  const rows = [
    deck('a', 'Anti-Nami', null),
    deck('b', 'Beats Nami', 'Red Zoro'),
    deck('c', 'Beats Nami', 'Red Zoro'),
    deck('d', 'Mill', 'Blue Nami'),
  ]
  // A deck's name weighs 1.2 and its archetype 0.4. So "Beats Nami" gets at least 72, while "Mill"
  // gets 12 + 24 = 36 and is cut by the limit, although its archetype ranks first.
  const { decks, archetypes } = rankDecks(rows, 'nami', 3)
  expect(decks.map(({ id, format }) => id + format)).toEqual(['bOP', 'cOP', 'aOP'])
  expect(archetypes).toMatchObject([{ rank: 60, deckCount: 1 }, { deckCount: 2 }, { key: 'UNKNOWN' }])
})
