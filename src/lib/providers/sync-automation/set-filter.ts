/*
 * Filters and sorts a list of sets by search text, language and lane, all of which must match.
 */
import type { Tables } from '@/lib/backend/database-types'

export type ListedSet = Pick<
  Tables<'pokemon_scrydex_expansions'>,
  | 'expansion_id'
  | 'name'
  | 'series'
  | 'language_code'
  | 'release_date'
  | 'sync_lane'
  | 'last_auto_price_sync_at'
  | 'last_auto_price_sync_at_older'
>

export const NO_FILTER = { search: '', language: 'all', lane: 'all', sort: 'newest' }

function languageOf(set: ListedSet) {
  // A missing code also ends up as "OTHER".
  const code = set.language_code?.toUpperCase()
  return code === 'EN' || code === 'JA' ? code : 'OTHER'
}

const textOf = (set: ListedSet) =>
  [set.name, set.series, set.expansion_id, set.release_date, set.language_code]
    .filter(Boolean)
    .join(' ')
    .toLowerCase()

export function filterSets(sets: ListedSet[], { search, language, lane, sort }: typeof NO_FILTER) {
  const column = sort.startsWith('name') ? 'name' : 'release_date'
  // Missing values compare as empty text, so sets without a date come last under "newest" and
  // first under "oldest". Dates are compared as text, which works for year-first dates like
  // 2024/05/01.
  const direction = sort === 'newest' || sort === 'name_desc' ? -1 : 1
  // `filter` returns a new array, so sorting leaves the caller's list unchanged.
  return sets
    .filter((set) => language === 'all' || languageOf(set) === language)
    .filter((set) => lane === 'all' || set.sync_lane === lane)
    .filter((set) => textOf(set).includes(search.trim().toLowerCase()))
    .sort((a, b) => direction * (a[column] ?? '').localeCompare(b[column] ?? ''))
}
