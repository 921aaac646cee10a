/*
 * Connects the Gundam console to its server functions through React Query. The queries read sets,
 * jobs and auto-sync settings; each action pairs a server call with the messages for its result
 * and, where data changes, the keys of the queries to refresh. Those keys are taken from the
 * queries themselves, so that a renamed key cannot leave an action refreshing the old one.
 */
import { queryOptions } from '@tanstack/react-query'
import {
  deleteGundamYuyuteiSet,
  getGundamAutoSyncSettings,
  listGundamYuyuteiSets,
  listGundamYuyuteiSyncJobs,
  reportGundamAliasCoverage,
  syncAllGundamYuyuteiSets,
  syncGundamYuyuteiSet,
  updateGundamAutoSyncSettings,
  upsertGundamYuyuteiSet,
} from '@/lib/gundam-yuyutei.functions'
import { consoleAction, kindOfOutcome } from '@/lib/providers/use-console-action'
import { type AutoSyncInterval, withoutDeadRun } from './auto-sync'
import type { SetInput, SetPageInput } from './registry-schema'
import { AUTO_SYNC_POLLING } from './shop-queries'

export const setsQuery = () =>
  queryOptions({ queryKey: ['gundam-yuyutei-sets'], queryFn: () => listGundamYuyuteiSets() })

export const jobsQuery = () =>
  queryOptions({
    queryKey: ['gundam-yuyutei-jobs'],
    queryFn: async () => (await listGundamYuyuteiSyncJobs()).runs,
  })

export const autoSyncQuery = () =>
  queryOptions({
    queryKey: ['gundam-auto-sync'],
    // The correction happens on reading, in this client: a run still marked as in progress 31
    // minutes after its start is shown as partial with the error "Interrupted". The stored
    // settings don't change.
    queryFn: async () => withoutDeadRun(await getGundamAutoSyncSettings()),
    ...AUTO_SYNC_POLLING,
  })

const LISTS = [setsQuery().queryKey, jobsQuery().queryKey]

export const changeAutoSync = consoleAction({
  // A call changes one setting, either the interval or the number of sets per run.
  run: (data: { interval: AutoSyncInterval } | { maxSetsPerRun: number }) =>
    updateGundamAutoSyncSettings({ data }),
  report: () => [['success', 'Auto refresh updated']],
  refreshes: [autoSyncQuery().queryKey],
  failure: 'Failed to save',
})

export const saveSet = consoleAction({
  run: (data: SetInput) => upsertGundamYuyuteiSet({ data }),
  report: () => [['success', 'Set saved']],
  refreshes: LISTS,
  failure: 'Failed to save set',
})

export const removeSet = consoleAction({
  run: (id: string) => deleteGundamYuyuteiSet({ data: { id } }),
  report: () => [['success', 'Set removed']],
  refreshes: LISTS,
  failure: 'Failed to delete',
})

export const syncSet = consoleAction({
  // The set code is put into the result because `report` names it in its message.
  run: async (data: SetPageInput) => ({ setCode: data.setCode, ...(await syncGundamYuyuteiSet({ data })) }),
  report({ setCode, ok, error, imported, cardsFound, sectionsDetected }) {
    // A failed sync arrives as a normal result with `ok: false`, so it must be handled before the
    // counts are used.
    if (!ok) return [['error', `Sync failed: ${error}`]]
    return [
      [
        'success',
        `Synced ${setCode}: ${imported} imported, ${cardsFound} tiles, ${sectionsDetected.length} sections`,
      ],
    ]
  },
  refreshes: LISTS,
  failure: 'Sync failed',
})

export const syncAllSets = consoleAction({
  run: (limit: number | undefined) => syncAllGundamYuyuteiSets({ data: { limit } }),
  report({ setsSucceeded, setsProcessed, setsFailed, totalImported, truncated, limitApplied }) {
    const summary = `Sync All complete — ${setsSucceeded}/${setsProcessed} ok • ${totalImported} imported • ${setsFailed} failed`
    const kind = kindOfOutcome(setsProcessed, setsFailed)
    // With 8 sets processed, 1 failed and 120 prices imported, the text is "7/8 ok • 120 imported
    // • 1 failed". A truncated run adds the limit from the result, since the requested one may be
    // undefined.
    return [[kind, truncated ? `${summary} • limited to ${limitApplied}` : summary]]
  },
  refreshes: [...LISTS, autoSyncQuery().queryKey],
  failure: 'Sync All failed',
})

export const reportAliases = consoleAction({
  run: () => reportGundamAliasCoverage(),
  report: () => [['success', 'Alias coverage refreshed']],
  failure: 'Coverage report failed',
})
