import { useQueryClient } from '@tanstack/react-query'

export const QUERIES_WITH_LISTINGS = [
  'listing',
  'listings',
  'my-listings',
  'my-listings-min',
  'seller-listings',
  'seller-counts',
  'admin-listings',
  'admin-listing-detail',
  'admin-stats',
  'admin-most-viewed',
]

/**
 * Returns a function that refetches everything that may show a listing, to be called after the seller or
 * staff changed one. Its promise resolves when the visible queries are up to date.
 */
export function useRefreshListings() {
  const queryClient = useQueryClient()
  return () =>
    Promise.all(QUERIES_WITH_LISTINGS.map((key) => queryClient.invalidateQueries({ queryKey: [key] })))
}
