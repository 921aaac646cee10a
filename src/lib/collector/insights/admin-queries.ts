import { type QueryClient, queryOptions } from '@tanstack/react-query'
import {
  auditPokemonGradingData,
  getAdminInsightSettings,
  getLatestUpsidePreviewAdmin,
  listGradingUpsideRuns,
} from '@/lib/insights-grading-upside.functions'
import type { UpsideCategory } from './upside-settings'

// Refetches only when the page opens and after its own actions, because the audit reads all prices.
const onOpening = {
  refetchOnMount: 'always',
  refetchOnWindowFocus: false,
  refetchOnReconnect: false,
} as const

export const insightSettingsQuery = () =>
  queryOptions({ queryKey: ['insight-settings'], queryFn: () => getAdminInsightSettings(), ...onOpening })

export const insightAuditQuery = () =>
  queryOptions({ queryKey: ['insight-audit'], queryFn: () => auditPokemonGradingData(), ...onOpening })

export const insightRunsQuery = () =>
  queryOptions({ queryKey: ['insight-runs'], queryFn: () => listGradingUpsideRuns(), ...onOpening })

export const insightPreviewQuery = (category: UpsideCategory) =>
  queryOptions({
    queryKey: ['insight-preview', category],
    queryFn: () => getLatestUpsidePreviewAdmin({ data: { category } }),
    ...onOpening,
  })

/**
 * Invalidates the settings and the public results that depend on them, as the admin may look at these next.
 */
export function markSettingsStale(queryClient: QueryClient) {
  for (const key of ['insight-settings', 'public-grading-upside', 'public-grading-upside-home']) {
    void queryClient.invalidateQueries({ queryKey: [key] })
  }
}

export function markRunsStale(queryClient: QueryClient, categories: readonly UpsideCategory[]) {
  void queryClient.invalidateQueries(insightRunsQuery())
  for (const category of categories) void queryClient.invalidateQueries(insightPreviewQuery(category))
}
