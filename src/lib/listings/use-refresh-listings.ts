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
 * For after a change to any listing: everything that may show it is read again, whether the seller changed it or
 * staff. The promise is kept when what is on the screen is up to date.
 */
export function useRefreshListings() {
  const queryClient = useQueryClient()
  return () =>
    Promise.all(QUERIES_WITH_LISTINGS.map((key) => queryClient.invalidateQueries({ queryKey: [key] })))
}
