/*
 * Checks the search from typed text to score. `expandSearch` turns the text into groups of forms,
 * `formsToFind` adapts them for the database condition, and `scoreRow` rates a listing by the same
 * expanded search.
 */
import { expect, test } from 'vitest'
import { expandSearch, formsToFind } from './expand-search'
import { scoreRow } from './score-row'

const moonbreon = ['moonbreon', 'umbreon vmax', 'umbreon alt art', 'alternate art umbreon']

// Each inner array is one group, whose forms are alternatives. Nicknames come after the plain
// words, and card ids after those. A set code adds its group again at the end, so "luffy op05" has
// three groups.
test.each([
  ['  ', []],
  ['wts a', []],
  ['LF: moonbreon, pls!', [moonbreon]],
  ['Moonbreon PSA 10', [['psa'], ['10'], moonbreon]],
  ['moonbreons', [moonbreon]],
  ['luffy op05', [['luffy'], ['op05'], ['op05']]],
  ['mew ex ★', [['mew'], ['ex'], ['gold star']]],
  ['evs', [['evs', 'evolving skies']]],
  ['sr', [['sr', 'secret rare', 'super rare']]],
  ['charizard 4/102', [['charizard'], ['102']]],
  ['"base set" (holo)', [['base'], ['set'], ['holo']]],
  ['stop09', [['stop09']]],
  ['Pokémon base1-4', [['pokemon'], [' base1 4 ', ' base1 04 ', ' base1 004 ']]],
  ['cel25c-4_A', [[' cel25c 4 a ', ' cel25c 04 a ', ' cel25c 004 a ']]],
  ['OP01-0', [['op01'], ['op01']]],
  ['op01016', [[' op01 16 ', ' op01 016 ', ' op01 0016 ']]],
  ['OP5-119', [[' op05 119 ', ' op05 0119 ', ' op05 00119 ']]],
  ['op 5 op 3rd', [['op05'], ['op'], ['3rd']]],
  ['op0', [['op0']]],
  ['P-001', [[' p 1 ', ' p 01 ', ' p 001 ']]],
  [
    'evs-7',
    [
      ['evs', 'evolving skies'],
      [' 7 ', ' 7/', ' 07 ', ' 07/', ' 007 ', ' 007/'],
    ],
  ],
  ['prb-01 op-10', [['prb01'], ['op10']]],
])('%j searches for %j', (text, groups) => {
  expect(expandSearch(text).perTokenForms).toEqual(groups)
})

// The text is cut to 200 characters before it is split, which leaves about 34 of the 2000 words.
test('only the start of an endless text is searched for', () => {
  expect(expandSearch('luffy '.repeat(2000)).tokens.length).toBeLessThan(50)
})

test.each([
  // Also finds Trafalgar, while the rest is still being typed.
  ['tr', [' tr', '/tr', 'treasure rare']],
  ['OP-05', ['op05', 'awakening of the new era']],
])('%j finds listings with one of %j', (text, forms) => {
  expect(formsToFind(expandSearch(text))).toEqual([forms])
})

/**
 * With 9 views, this listing gets 4 * log10(10) = 4 points for them, and 8 for being approved.
 */
const umbreon = {
  title: 'Umbreon VMAX',
  set_name: 'Evolving Skies',
  rarity: null,
  status: 'approved',
  sale_confirmation_status: null,
  is_featured: false,
  view_count: 9,
}

// The sums list the text match, the matched groups, the status and the views. "umbreon psa"
// matches one group of two, so it gets 15 of 30. The last row reaches the maximum: 100 + 30 + 12 +
// 5 + 10, as views are capped.
test.each([
  ['umbreon', {}, 100 + 30 + 8 + 4],
  ['evolving skies', {}, 40 + 30 + 8 + 4],
  ['umbreon psa', {}, 15 + 8 + 4],
  ['umbreon', { status: 'reserved', view_count: 0 }, 100 + 30],
  [
    'umbreon',
    { status: 'sold', sale_confirmation_status: 'verified', is_featured: true, view_count: 5000 },
    157,
  ],
])('a search for %j scores %j with %i', (text, changes, score) => {
  expect(scoreRow({ ...umbreon, ...changes }, expandSearch(text))).toBe(score)
})
