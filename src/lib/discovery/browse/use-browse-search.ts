import { useNavigate, useSearch } from '@tanstack/react-router'
import type { BrowseSearch } from './browse-search'

/**
 * The search in the URL, and the functions that change it. Each change can be undone with the Back button.
 */
export function useBrowseSearch() {
  const search = useSearch({ from: '/browse' })
  const navigate = useNavigate({ from: '/browse' })
  return {
    search,
    change: (changes: BrowseSearch) =>
      navigate({ to: '/browse', search: (current) => ({ ...current, ...changes }) }),
    clear: () => navigate({ to: '/browse', search: {} }),
  }
}
