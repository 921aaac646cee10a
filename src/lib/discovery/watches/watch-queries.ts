import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { listWatches } from '@/lib/portfolio.functions'
import { getAlertCountsByVariant, listAlertsForVariant } from '@/lib/price-alerts.functions'

export type WatchedVariant = { cardCode: string; raritySection: string; variantIndex: number }

export const watchListQuery = (userId: string | undefined) =>
  queryOptions({
    queryKey: ['portfolio-watches', userId],
    queryFn: () => listWatches(),
    staleTime: MINUTE,
    enabled: Boolean(userId),
  })

export const alertCountsQuery = (userId: string | undefined) =>
  queryOptions({
    queryKey: ['alert-counts', userId],
    queryFn: () => getAlertCountsByVariant(),
    staleTime: MINUTE,
    enabled: Boolean(userId),
  })

/** Cached only while the dialog is open: a save replaces the rules, so it must start from the saved ones. */
export const variantAlertsQuery = (variant: WatchedVariant) =>
  queryOptions({
    queryKey: ['variant-alerts', variant],
    queryFn: async () => (await listAlertsForVariant({ data: variant })).alerts,
    gcTime: 0,
  })

/**
 * Refetches everything that shows the member's own watches. Resolves when the visible queries are up to date.
 */
export function markWatchesStale(queryClient: QueryClient) {
  const names = ['card-watch', 'portfolio-watches', 'alert-counts', 'saved-cards', 'watched-cards-activity']
  return Promise.all(names.map((name) => queryClient.invalidateQueries({ queryKey: [name] })))
}
