/*
 * Reads, saves, changes and deletes rows of `saved_searches`, and counts what the saved searches
 * find at present. Filters are stored as one loose object, so they are compared in the client and
 * turned back into a typed browse or LF search before counting. The rows of `savedSearchesQuery`
 * are the input of `savedSearchCountsQuery`, which returns its numbers by search id. A failed
 * request to `saved_searches` throws, so the error reaches the query or the caller.
 */
import { queryOptions } from '@tanstack/react-query'
import { readFlag, readNumber, readText } from '@/lib/app/router/search-values'
import type { SaveAttempt } from '@/lib/backend/add-row'
import { supabase } from '@/lib/backend/supabase'
import { countLfPosts } from '@/lib/community/lf/lf-filters'
import type { LfSearch } from '@/lib/community/lf/lf-search'
import { countBrowseListings } from '@/lib/discovery/browse/browse-queries'
import type { BrowseSearch } from '@/lib/discovery/browse/browse-search'
import { expandSearch, formsToFind } from '@/lib/discovery/browse/expand-search'
import { isSameFilters, type SavedSearchFilters } from './saved-search-filters'

export type SavedSearchType = 'listing' | 'lf'

/** The id of the user's search with these filters, if there is one. */
export const savedSearchExistsQuery = (
  userId: string | undefined,
  type: SavedSearchType,
  filters: SavedSearchFilters,
) =>
  queryOptions({
    queryKey: ['saved-search-exists', userId, type, filters],
    enabled: userId !== undefined,
    queryFn: async () => {
      // Reads all the user's searches of this type and compares them here, because key order
      // mustn't count. `enabled` keeps the query from running by itself without a user, which is
      // what `userId!` relies on.
      const { data } = await supabase
        .from('saved_searches')
        .select('id, filters')
        .eq('user_id', userId!)
        .eq('type', type)
        .throwOnError()
      // Ends in `null` if no row matches, because a query function may not return `undefined`.
      return data.find((row) => isSameFilters(row.filters as SavedSearchFilters, filters))?.id ?? null
    },
  })

export type NewSavedSearch = {
  user_id: string
  name: string
  type: SavedSearchType
  filters: SavedSearchFilters
  notify: boolean
}

/**
 * Saves a search. The database doesn't know card nicknames, so listing searches are saved with the
 * alternative forms of their words.
 */
export async function saveSearch({ id, store }: SaveAttempt, search: NewSavedSearch) {
  const word_forms =
    search.type === 'listing' ? formsToFind(expandSearch(search.filters.q?.toString())) : null
  const searches = supabase.from('saved_searches')
  // The id comes from the attempt, so storing the same attempt again uses the same id.
  await store('saved_searches', () => searches.insert({ ...search, word_forms, id }).throwOnError())
}

export type SavedSearch = Awaited<ReturnType<typeof fetchSavedSearches>>[number]

export const savedSearchesQuery = (userId: string) =>
  queryOptions({ queryKey: ['saved-searches', userId], queryFn: () => fetchSavedSearches(userId) })

async function fetchSavedSearches(userId: string) {
  const { data } = await supabase
    .from('saved_searches')
    .select('id, name, type, filters, notify')
    .eq('user_id', userId)
    .order('created_at', { ascending: false })
    .throwOnError()
  return data.map((row) => ({ ...row, filters: row.filters as SavedSearchFilters }))
}

/** The number of listings on offer, or of open LF posts, that each search finds; 0 if it can't be counted. */
export const savedSearchCountsQuery = (userId: string, searches: readonly SavedSearch[]) =>
  queryOptions({
    queryKey: ['saved-search-counts', userId, searches.map(({ id }) => id).join(',')],
    enabled: searches.length > 0,
    queryFn: async () => {
      // `Promise.all` keeps the order of `searches`, so `place` pairs a count with its id. A count
      // of `null` becomes 0, but a rejected one fails the whole query.
      const counts = await Promise.all(
        searches.map(({ type, filters }) =>
          type === 'lf' ? countLfPosts(toLfSearch(filters)) : countBrowseListings(toBrowseSearch(filters)),
        ),
      )
      return Object.fromEntries(searches.map(({ id }, place) => [id, counts[place] ?? 0]))
    },
  })

/**
 * The saved key `location` becomes `loc` here. The readers are needed because a stored value can
 * be text, a number or `true`.
 */
function toBrowseSearch(filters: SavedSearchFilters): BrowseSearch {
  const { q, game, category, condition, language, location, min, max } = filters
  return {
    q: readText(q),
    game: readText(game),
    category: readText(category),
    condition: readText(condition),
    language: readText(language),
    loc: readText(location),
    min: readNumber(min),
    max: readNumber(max),
  }
}

export function toLfSearch({
  q,
  game,
  category,
  language,
  location,
  budget,
  urgent,
  cash_ready,
}: SavedSearchFilters): LfSearch {
  // Here `location` keeps its name, but `cash_ready` becomes `cash`.
  return {
    q: readText(q),
    game: readText(game),
    category: readText(category),
    language: readText(language),
    location: readText(location),
    budget: readNumber(budget),
    urgent: readFlag(urgent),
    cash: readFlag(cash_ready),
  }
}

export async function setSearchAlerts({ id, notify }: { id: string; notify: boolean }): Promise<void> {
  // Updating no row isn't an error for the database. So the changed ids are read back, and an
  // empty list means that the search is gone.
  const { data } = await supabase
    .from('saved_searches')
    .update({ notify })
    .eq('id', id)
    .select('id')
    .throwOnError()
  if (data.length === 0) throw new Error('This search no longer exists.')
}

/**
 * Deleting a search that is already gone succeeds silently, unlike `setSearchAlerts`.
 */
export async function deleteSavedSearch(id: string): Promise<void> {
  await supabase.from('saved_searches').delete().eq('id', id).throwOnError()
}
