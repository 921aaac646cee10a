import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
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
      const { data, error } = await supabase
        .from('saved_searches')
        .select('id, filters')
        .eq('user_id', userId!)
        .eq('type', type)
      if (error) throw error
      return data.find((row) => isSameFilters(row.filters as SavedSearchFilters, filters))?.id ?? null
    },
  })

type NewSavedSearch = {
  user_id: string
  name: string
  type: SavedSearchType
  filters: SavedSearchFilters
  notify: boolean
}

export async function saveSearch(search: NewSavedSearch): Promise<void> {
  const { error } = await supabase.from('saved_searches').insert(search)
  if (error) throw error
}
