/*
 * Checks how address parameters become a search, how many filters count as active, and which title
 * the page gets.
 */
import { expect, test } from 'vitest'
import { browseHead } from './browse-head'
import { countActiveFilters, readBrowseSearch } from './browse-search'

// Each row holds the address, the parsed search and its filter count. The first counts 2, for
// `min` and `verified`: a minimum of 0 is a filter, but `q` and `view` are not.
test.each([
  [
    { q: '151', min: '0', verified: 'true', view: 'all' },
    { q: '151', min: 0, verified: true, view: 'all' },
    2,
  ],
  [{ q: '', min: '', verified: 'false', meetup: '' }, {}, 0],
  [{ title: 'unknown', game: 'pokemon' }, { game: 'pokemon' }, 1],
])('the address %j means %j', (address, search, filters) => {
  expect(readBrowseSearch(address)).toEqual(search)
  expect(countActiveFilters(readBrowseSearch(address))).toBe(filters)
})

test.each([
  [{}, 'Marketplace | Holvane'],
  [{ game: 'pokemon' }, 'pokemon — Marketplace | Holvane'],
  [
    { q: 'charizard', game: 'pokemon', category: 'singles' },
    '"charizard" · pokemon · singles — Marketplace | Holvane',
  ],
])('%j is titled %s', (search, title) => {
  expect(browseHead(search).meta).toContainEqual({ title })
})
