/*
 * Connects the One Piece console to its server functions through React Query. Sets, set details
 * and mapping workspaces share the start of their keys, while the auto-sync settings have a key of
 * their own. An action names the keys to refresh after its server call and builds its messages
 * from the result, partly with the shared sync reports.
 */
import { queryOptions } from '@tanstack/react-query'
import { consoleAction } from '@/lib/providers/use-console-action'
import {
  deleteVariantMapping,
  deleteYuyuteiSet,
  getVariantMappingWorkspace,
  getYuyuteiAutoSyncSettings,
  getYuyuteiSetDetail,
  listYuyuteiSets,
  setVariantMapping,
  syncAllYuyuteiSets,
  syncYuyuteiSet,
  updateYuyuteiAutoSyncSettings,
  upsertYuyuteiSet,
} from '@/lib/yuyutei.functions'
import { type AutoSyncInterval, withoutDeadRun } from './auto-sync'
import type { SetInput, SetPageInput } from './registry-schema'
import { AUTO_SYNC_POLLING } from './shop-queries'
import { reportFailedSet, reportSyncAll } from './sync-reports'

const REGISTRY = ['yuyutei']
/**
 * React Query matches keys by their start. `REGISTRY` therefore covers sets, details and
 * workspaces, while this longer key covers the workspaces of all cards but leaves the sets alone.
 */
const WORKSPACES = [...REGISTRY, 'mapping-workspace']
/**
 * For 15 seconds after a fetch, the data counts as fresh, so mounting another component with the
 * same query doesn't fetch again.
 */
const staleTime = 15_000

export const setsQuery = () =>
  queryOptions({ queryKey: [...REGISTRY, 'sets'], queryFn: () => listYuyuteiSets(), staleTime })

export const setDetailQuery = (setCode: string) =>
  queryOptions({
    queryKey: [...REGISTRY, 'detail', setCode],
    queryFn: () => getYuyuteiSetDetail({ data: { setCode } }),
  })

export const workspaceQuery = (baseCardCode: string) =>
  queryOptions({
    queryKey: [...WORKSPACES, baseCardCode],
    queryFn: () => getVariantMappingWorkspace({ data: { baseCardCode } }),
    staleTime,
  })

/**
 * This key is outside `REGISTRY`, so actions that refresh the registry don't reach it.
 * `changeInterval` has to name it.
 */
export const autoSyncQuery = () =>
  queryOptions({
    queryKey: ['yuyutei-auto-sync'],
    queryFn: async () => withoutDeadRun(await getYuyuteiAutoSyncSettings()),
    ...AUTO_SYNC_POLLING,
  })

export const changeInterval = consoleAction({
  run: (interval: AutoSyncInterval) => updateYuyuteiAutoSyncSettings({ data: { interval } }),
  report: () => [['success', 'Auto refresh updated']],
  refreshes: [autoSyncQuery().queryKey],
  failure: 'Failed to save',
})

export const saveSet = consoleAction({
  run: (data: SetInput & { id?: string }) => upsertYuyuteiSet({ data }),
  report: () => [['success', 'Set saved']],
  refreshes: [REGISTRY],
  failure: 'Failed to save set',
})

export const removeSet = consoleAction({
  run: (id: string) => deleteYuyuteiSet({ data: { id } }),
  report: () => [['success', 'Set removed']],
  refreshes: [REGISTRY],
  failure: 'Failed to delete',
})

export const syncSet = consoleAction({
  // Both the success message and `reportFailedSet` work from the result, so the set code is added
  // to it here.
  run: async (data: SetPageInput) => ({ setCode: data.setCode, ...(await syncYuyuteiSet({ data })) }),
  report(set) {
    if (!set.ok) return [reportFailedSet(set)]
    const variants = `${set.variantRowsPreserved} variant rows preserved`
    return [['success', `${set.setCode} synced: ${set.imported} prices • ${variants}`]]
  },
  refreshes: [REGISTRY],
  failure: 'Sync failed',
})

export const syncAllSets = consoleAction({
  run: () => syncAllYuyuteiSets(),
  report: reportSyncAll,
  refreshes: [REGISTRY],
  failure: 'Sync All failed',
})

/**
 * The input holds a price row and a card of ours, but not the base code in the workspace's key.
 * That is why the shared start of the workspace keys is refreshed.
 */
export const saveMapping = consoleAction({
  run: (data: { priceRowId: string; holvaneCardId: string }) => setVariantMapping({ data }),
  report: () => [['success', 'Mapping saved']],
  refreshes: [WORKSPACES],
  failure: 'Failed to save',
})

export const removeMapping = consoleAction({
  run: (id: string) => deleteVariantMapping({ data: { id } }),
  report: () => [['success', 'Mapping removed']],
  refreshes: [WORKSPACES],
  failure: 'Failed to delete',
})
