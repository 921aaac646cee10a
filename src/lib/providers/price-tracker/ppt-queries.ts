/*
 * Connects the admin page to the server functions: queries read the status, sets, jobs and cards,
 * and console actions start a sync or a test and turn its answer into notices. `usePptAction`
 * wraps an action so that the queries are refetched once it settles. The query keys are the link
 * between both halves, so a key renamed in a query must also be renamed in `useRefresh`.
 */
import { keepPreviousData, queryOptions, useQueryClient } from '@tanstack/react-query'
import { COSTS_CREDITS } from '@/lib/backend/refetch-after-write'
import {
  getPptStatus,
  listPptCards,
  listPptSets,
  listPptSyncJobs,
  rawPptApiTest,
  syncPokemonPriceTrackerCardDetails,
  syncPokemonPriceTrackerCardsBySet,
  syncPokemonPriceTrackerPopReports,
  syncPokemonPriceTrackerPriceHistory,
  syncPokemonPriceTrackerSets,
  testPokemonPriceTrackerConnection,
} from '@/lib/ppt.functions'
import { type ConsoleAction, consoleAction, type Notice, useConsoleAction } from '../use-console-action'

export const pptStatusQuery = queryOptions({
  queryKey: ['ppt-status'],
  queryFn: () => getPptStatus(),
  meta: COSTS_CREDITS,
})
export const pptSetsQuery = queryOptions({ queryKey: ['ppt-sets'], queryFn: () => listPptSets() })
export const pptJobsQuery = queryOptions({ queryKey: ['ppt-jobs'], queryFn: () => listPptSyncJobs() })

/**
 * Each pair of set and search has its own cache entry, and the previous cards stay visible while
 * the next ones load. Empty strings are sent as undefined, so they don't act as filters.
 */
export const pptCardsQuery = (setId: string, search: string) =>
  queryOptions({
    queryKey: ['ppt-cards', setId, search],
    queryFn: () =>
      listPptCards({ data: { providerSetId: setId || undefined, search: search || undefined, limit: 200 } }),
    placeholderData: keepPreviousData,
  })

export function useRefresh() {
  const queryClient = useQueryClient()
  return () => {
    // Keys match by their beginning, so `ppt-cards` covers the lists of every set and search.
    for (const key of ['ppt-status', 'ppt-sets', 'ppt-jobs', 'ppt-cards']) {
      void queryClient.invalidateQueries({ queryKey: [key] })
    }
  }
}

/** Refetches the page's data even after a failed action, since that adds a job row, too. */
export function usePptAction<Input, Answer>(action: ConsoleAction<Input, Answer>) {
  const refresh = useRefresh()
  // `finally` passes the answer or the error on unchanged, and the refetches it starts aren't
  // awaited.
  return useConsoleAction({ ...action, run: (input: Input) => action.run(input).finally(refresh) })
}

const success = (text: string, dryRun?: boolean): Notice[] => [
  ['success', dryRun ? `${text} (dry-run)` : text],
]

export const testConnection = consoleAction({
  run: () => testPokemonPriceTrackerConnection(),
  report: ({ ok, latencyMs, message }) =>
    ok ? success(`PPT reachable (${latencyMs}ms)`) : [['warning', message || 'PPT not reachable']],
  failure: 'Test failed',
})

export const syncSets = consoleAction({
  // The notice goes by the `dryRun` in the answer and not by the one sent, since a sync without an
  // API key becomes a dry run anyway.
  run: () => syncPokemonPriceTrackerSets({ data: { dryRun: false } }),
  report: ({ imported, dryRun }) => success(`Sets synced: ${imported}`, dryRun),
  failure: 'Set sync failed',
})

export const syncSetCards = consoleAction({
  // The set's id is added to the answer because `report` sees only what `run` returns.
  run: async (data: { setId: string; limit: number; fetchAllInSet: boolean }) => ({
    setId: data.setId,
    ...(await syncPokemonPriceTrackerCardsBySet({ data })),
  }),
  report({
    ok,
    error,
    warning,
    setId,
    imported = 0,
    pricesImported = 0,
    rawCount = 0,
    cardsArrayLocation,
    dryRun,
  }) {
    // The order matters. An import that found no cards has `ok: false` and a warning but no error,
    // so its warning is shown as the error. Cards without prices are `ok` with a warning, which
    // then replaces the counts.
    if (!ok) return [['error', error ?? warning ?? 'Sync failed']]
    if (warning) return [['warning', warning]]
    const place = cardsArrayLocation ? ` @ ${cardsArrayLocation}` : ''
    return success(
      `Set ${setId}: ${imported} cards, ${pricesImported} prices (raw ${rawCount}${place})`,
      dryRun,
    )
  },
  failure: 'Sync failed',
})

export const syncCard = consoleAction({
  run: (providerCardId: string) => syncPokemonPriceTrackerCardDetails({ data: { providerCardId } }),
  report: ({ dryRun }) => success('Card details synced', dryRun),
  failure: 'Failed',
})

export const syncHistory = consoleAction({
  run: (providerCardId: string) => syncPokemonPriceTrackerPriceHistory({ data: { providerCardId, days: 3 } }),
  report({ warning, historyImported = 0, earliestDate, latestDate, dryRun }) {
    if (warning) return [['warning', warning]]
    const dates = earliestDate ? ` (${earliestDate} → ${latestDate})` : ''
    return success(`History rows: ${historyImported}${dates}`, dryRun)
  },
  failure: 'Failed',
})

export const syncPops = consoleAction({
  run: (providerCardId: string) => syncPokemonPriceTrackerPopReports({ data: { providerCardId } }),
  report: ({ popReportsImported = 0, dryRun }) => success(`Pop reports: ${popReportsImported}`, dryRun),
  failure: 'Failed',
})

export const probe = consoleAction({
  run: (data: { path: string; queryString: string }) => rawPptApiTest({ data }),
  // Without an error text the status is shown, such as `HTTP 404`, or `HTTP ?` if there was no
  // status either.
  report: ({ ok, status, cardsDetected, cardsArrayLocation, error }) =>
    ok
      ? success(`HTTP ${status} • ${cardsDetected} cards @ ${cardsArrayLocation}`)
      : [['warning', error ?? `HTTP ${status ?? '?'}`]],
  failure: 'Failed',
})
