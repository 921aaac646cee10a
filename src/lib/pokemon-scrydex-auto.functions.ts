import { createServerFn } from '@tanstack/react-start'
import { requireAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import {
  laneInput,
  laneRunInput,
  laneSettingsInput,
  pinInput,
  setInput,
  setLaneInput,
} from '@/lib/providers/sync-automation/control-schemas'
import { saveSettings } from '@/lib/providers/sync-automation/pass-settings.server'
import {
  estimateLane,
  listAllExpansions,
  moveToLane,
  planLane,
  readPokemonStatus,
  syncOneSet,
} from '@/lib/providers/sync-automation/pokemon-controls.server'
import { lanePass, runPokemonAutoLaneTick } from '@/lib/providers/sync-automation/pokemon-lanes.server'

export const getPokemonAutoStatus = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readPokemonStatus())

export const updatePokemonAutoSettings = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(laneSettingsInput))
  .handler(({ data, context }) => saveSettings(lanePass(data.lane), data, context.userId))

export const setPokemonExpansionSyncLane = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(setLaneInput))
  .handler(({ data }) => moveToLane(data.expansionId, data.lane))

export const setPokemonExpansionPriority = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(pinInput))
  .handler(({ data }) => moveToLane(data.expansionId, data.pinned ? 'priority' : 'off'))

export const listPokemonExpansions = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listAllExpansions())

export const estimatePokemonAutoRun = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(laneInput))
  .handler(({ data }) => estimateLane(data.lane))

export const runPokemonAutoNow = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(laneRunInput))
  .handler(async ({ data: { lane, dryRun } }) =>
    dryRun
      ? { ok: true, dryRun, ...(await planLane(lane)) }
      : { ok: true, dryRun, ...(await runPokemonAutoLaneTick(lane, { force: true })) },
  )

export const syncPokemonExpansionNow = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(setInput))
  .handler(({ data }) => syncOneSet(data.expansionId))
