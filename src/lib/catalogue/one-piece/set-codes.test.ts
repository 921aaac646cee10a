/*
 * Pins how Japanese set codes are normalized, sorted, titled and searched, mostly with tables of
 * an input and its expected result. The cases use several spellings of one code, since the
 * functions normalize a code before they compare it.
 */
import { expect, test } from 'vitest'
import {
  compareSets,
  listJapaneseSets,
  normalizeSetCode,
  readSetPrefix,
  setDisplay,
  setMatchesQuery,
} from './set-codes'

test.each([
  [' op 13 ', 'OP-13'],
  ['OP013', 'OP-013'],
  ['P00012', 'P-012'],
  ['P0', 'P-000'],
  ['P', 'P'],
  ['eb02-001', 'EB02-001'],
])('%s is spelt %s', (raw, code) => expect(normalizeSetCode(raw)).toBe(code))

test.each([
  ['op13-118', 'OP13'],
  ['st01001', 'ST01'],
  ['op1-001', 'OP01'],
  ['OP-13', undefined],
])('%s is searched in the set %s', (text, set) => expect(readSetPrefix(text)).toBe(set))

test('boosters come before starter decks before promos', () => {
  const ordered = ['OP-02', 'OP10', 'EB-01', 'PRB-01', 'ST-02', 'P-001', 'XYZ']
  // The list is reversed first, so a comparison that leaves everything in place would fail.
  expect(ordered.toReversed().sort(compareSets)).toEqual(ordered)
})

test.each([
  ['OP13', 'Other name', 'Carrying on His Will', 'OP-13'],
  ['OP-14', 'op 14', 'OP-14', null],
  ['ST01', ' Straw Hat Crew ', 'Straw Hat Crew', 'ST-01'],
  ['P1', 'Event pack', 'Promo Cards', 'P-001'],
])('%s, stored as "%s", is titled %s', (code, name, title, subtitle) => {
  expect(setDisplay(code, name)).toEqual({ title, subtitle })
})

test.each([
  ['OP 01', true],
  ['op1', true],
  ['romance dawn', true],
  ['main', true],
  ['romancedawn', false],
])('whether "%s" finds the first booster is %s', (query, isFound) => {
  // "romancedawn" fails because only hyphens are removed from the searched names, not spaces;
  // "op1" succeeds through the short form OP-1.
  expect(setMatchesQuery('OP01', null, query)).toBe(isFound)
})

test('a stored set replaces the built-in one, and keeps its stored code', () => {
  // Both codes normalize to OP-01, so the later one replaces the earlier in the map. With the 15
  // other known sets that makes 16.
  const sets = listJapaneseSets(['OP1', 'OP01'].map((set_code) => ({ set_code, set_name: null })))
  expect(sets).toHaveLength(16)
  expect(sets.slice(0, 2).map((set) => set.set_code)).toEqual(['OP01', 'OP-02'])
})
