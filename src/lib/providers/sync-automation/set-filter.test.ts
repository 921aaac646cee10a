/*
 * Checks which sets `filterSets` lists, and in what order, for several filters laid over the
 * defaults.
 */
import { expect, test } from 'vitest'
import { filterSets, type ListedSet, NO_FILTER } from './set-filter'

/**
 * The set "bare" has no language or date, so it covers the handling of nulls. "JA" and "en" differ
 * in case on purpose of the language filter.
 */
const SETS = [
  {
    expansion_id: 'en',
    name: 'Beaches',
    language_code: 'en',
    release_date: '2024/05/01',
    sync_lane: 'priority',
  },
  { expansion_id: 'ja', name: 'Cliffs', language_code: 'JA', release_date: '2019/01/01', sync_lane: 'older' },
  { expansion_id: 'bare', name: 'Atolls', language_code: null, release_date: null, sync_lane: 'off' },
] as ListedSet[]

// In the last case "BEACH" matches a set, but in another lane, which shows that the conditions are
// combined.
test.each([
  [{}, ['en', 'ja', 'bare']],
  [{ sort: 'oldest' }, ['bare', 'ja', 'en']],
  [{ sort: 'name_asc' }, ['bare', 'en', 'ja']],
  [{ sort: 'name_desc' }, ['ja', 'en', 'bare']],
  [{ language: 'EN' }, ['en']],
  [{ language: 'OTHER' }, ['bare']],
  [{ lane: 'older', search: ' 2019 ' }, ['ja']],
  [{ lane: 'older', search: 'BEACH' }, []],
])('the filter %j lists %j', (filter, ids) => {
  expect(filterSets(SETS, { ...NO_FILTER, ...filter }).map((set) => set.expansion_id)).toEqual(ids)
})
