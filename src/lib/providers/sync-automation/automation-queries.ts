/*
 * Defines the React Query reads and the console actions through which the sync consoles talk to
 * the server functions. The queries load the status of each automation, and their keys serve as
 * the refresh lists of the actions. An action pairs a `run` call with a `report` that turns the
 * answer into notices, and spreads in one of the shared `OF_` or `QUIET` objects for the rest. A
 * new action has to list the key of every query whose data it changes, or the console keeps
 * showing the old values.
 */
import { queryOptions } from '@tanstack/react-query'
import type { z } from 'zod'
import {
  getGundamAutoSyncSettings,
  syncAllGundamYuyuteiSets,
  updateGundamAutoSyncSettings,
} from '@/lib/gundam-yuyutei.functions'
import {
  estimatePokemonAutoRun,
  getPokemonAutoStatus,
  listPokemonExpansions,
  runPokemonAutoNow,
  setPokemonExpansionSyncLane,
  syncPokemonExpansionNow,
  updatePokemonAutoSettings,
} from '@/lib/pokemon-scrydex-auto.functions'
import {
  estimateRiftboundAutoRun,
  getRiftboundAutoStatus,
  runRiftboundAutoNow,
  setRiftboundExpansionPriority,
  updateRiftboundAutoSettings,
} from '@/lib/riftbound-scrydex-auto.functions'
import type { Lane, SetLane } from '@/lib/sync-automation-shared'
import { getYuyuteiAutoSyncSettings } from '@/lib/yuyutei.functions'
import { consoleAction, type Notice } from '../use-console-action'
import { type AutoSyncInterval, withoutDeadRun } from '../yuyutei/auto-sync'
import { describeRiftboundRun, reportGundamRun, reportPass } from './console-rules'
import type { laneSettingsInput, riftboundSettingsInput } from './control-schemas'

export const onePieceStatusQuery = queryOptions({
  queryKey: ['op-auto-status'],
  // The settings pass through `withoutDeadRun` before they are cached, so components that use this
  // query get its result and not the raw answer.
  queryFn: async () => withoutDeadRun(await getYuyuteiAutoSyncSettings()),
})
export const gundamStatusQuery = queryOptions({
  queryKey: ['gundam-auto-status'],
  queryFn: async () => withoutDeadRun(await getGundamAutoSyncSettings()),
})
export const pokemonStatusQuery = queryOptions({
  queryKey: ['pokemon-auto-status'],
  queryFn: () => getPokemonAutoStatus(),
})
export const pokemonSetsQuery = queryOptions({
  queryKey: ['pokemon-all-sets'],
  queryFn: () => listPokemonExpansions(),
})
export const riftboundStatusQuery = queryOptions({
  queryKey: ['riftbound-auto-status'],
  queryFn: () => getRiftboundAutoStatus(),
})

const saved = (): Notice[] => [['success', 'Saved']]
const updated = (): Notice[] => [['success', 'Updated']]

/**
 * For estimates: they give no notice on success and name no query to refresh, since they are not
 * meant to change what the status queries show.
 */
const QUIET = { report: () => [], failure: 'Failed' }
/**
 * The keys are taken from the query objects and not typed again, so renaming a key can't leave an
 * action refreshing the old one.
 */
const OF_GUNDAM = { refreshes: [gundamStatusQuery.queryKey], failure: 'Failed' }
const OF_LANE = { refreshes: [pokemonStatusQuery.queryKey], failure: 'Failed' }
/**
 * Set actions refresh two queries, because the list of sets is cached under its own key, apart
 * from the lane status.
 */
const OF_SET = { refreshes: [pokemonStatusQuery.queryKey, pokemonSetsQuery.queryKey], failure: 'Failed' }
const OF_RIFTBOUND = { refreshes: [riftboundStatusQuery.queryKey], failure: 'Failed' }

export const saveGundamInterval = consoleAction({
  run: (interval: AutoSyncInterval) => updateGundamAutoSyncSettings({ data: { interval } }),
  report: saved,
  ...OF_GUNDAM,
})

export const runGundam = consoleAction({
  run: () => syncAllGundamYuyuteiSets({ data: {} }),
  report: reportGundamRun,
  ...OF_GUNDAM,
})

export const saveLane = consoleAction({
  // `z.input` is the type before parsing, in which `lane` may be left out: the schema then fills
  // in "priority".
  run: (data: z.input<typeof laneSettingsInput>) => updatePokemonAutoSettings({ data }),
  report: saved,
  ...OF_LANE,
})

export const estimateLane = consoleAction({
  run: (lane: Lane) => estimatePokemonAutoRun({ data: { lane } }),
  ...QUIET,
})

export const runLane = consoleAction({
  run: (lane: Lane) => runPokemonAutoNow({ data: { lane, dryRun: false } }),
  report(answer) {
    // The request sends `dryRun: false`, but the answer's type still has to be narrowed before
    // `reportPass` can take it as a pass result.
    if (answer.dryRun) return []
    const name = answer.lane === 'older' ? 'Older' : 'Priority'
    // The callback is used only if the pass ran and at least one set succeeded or nothing failed.
    // A pass over 3 sets with 250 prices gives "Older sync: 3 sets, 250 prices".
    return reportPass(
      answer,
      (run) => `${name} sync: ${run.setsProcessed} sets, ${run.pricesImported} prices`,
    )
  },
  ...OF_LANE,
})

export const moveSet = consoleAction({
  run: (data: { expansionId: string; lane: SetLane }) => setPokemonExpansionSyncLane({ data }),
  report: updated,
  ...OF_SET,
})

export const syncSet = consoleAction({
  run: (expansionId: string) => syncPokemonExpansionNow({ data: { expansionId } }),
  report: ({ cards, prices }) => [['success', `Synced ${cards} cards, ${prices} prices`]],
  ...OF_SET,
})

export const saveRiftbound = consoleAction({
  run: (data: z.input<typeof riftboundSettingsInput>) => updateRiftboundAutoSettings({ data }),
  report: saved,
  ...OF_RIFTBOUND,
})

export const estimateRiftbound = consoleAction({ run: () => estimateRiftboundAutoRun(), ...QUIET })

export const runRiftbound = consoleAction({
  run: () => runRiftboundAutoNow({ data: { dryRun: false } }),
  // Works as in `runLane`: an answer marked as a dry run gives no notice, and any other goes to
  // `reportPass`.
  report: (answer) => (answer.dryRun ? [] : reportPass(answer, describeRiftboundRun)),
  ...OF_RIFTBOUND,
})

export const pinExpansion = consoleAction({
  run: (data: { expansionId: string; pinned: boolean }) => setRiftboundExpansionPriority({ data }),
  report: updated,
  ...OF_RIFTBOUND,
})
