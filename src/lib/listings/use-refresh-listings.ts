import { useQueryClient } from '@tanstack/react-query'

export const QUERIES_WITH_LISTINGS = [
  'listing',
  'listings',
  'browse',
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
 * Returns a function that refetches the `QUERIES_WITH_LISTINGS`, to be called after the seller or staff
 * changed a listing. Its promise resolves when the visible queries are up to date.
 */
export function useRefreshListings() {
  const queryClient = useQueryClient()
  return () =>
    Promise.all(QUERIES_WITH_LISTINGS.map((key) => queryClient.invalidateQueries({ queryKey: [key] })))
}
