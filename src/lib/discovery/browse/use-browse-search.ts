import { useNavigate, useSearch } from '@tanstack/react-router'
import type { BrowseSearch } from './browse-search'

/** The search in the URL, and the functions that change it. Each change is a step that Back undoes. */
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
