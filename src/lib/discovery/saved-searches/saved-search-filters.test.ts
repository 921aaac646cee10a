/*
 * Checks that unset filters are dropped from a page, and that two sets of filters are the same in
 * any key order, but not if a number meets its text.
 */
import { expect, test } from 'vitest'
import { isSameFilters, keepSetFilters } from './saved-search-filters'

test('only set filters are kept, a price of 0 among them', () => {
  const page = { q: '', game: 'pokemon', min: 0, max: undefined, urgent: false, cash_ready: true }
  expect(keepSetFilters(page)).toEqual({ game: 'pokemon', min: 0, cash_ready: true })
})

test.each([
  [{ q: 'a', min: 0 }, { min: 0, q: 'a' }, true],
  [{ q: 'a' }, { q: 'a', min: 0 }, false],
  [{ min: 1 }, { min: '1' }, false],
])('%j and %j are the same: %j', (a, b, same) => {
  expect(isSameFilters(a, b)).toBe(same)
})
