import { createServerFn } from '@tanstack/react-start'
import { requireAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import { pinInput, riftboundSettingsInput, runInput } from '@/lib/providers/sync-automation/control-schemas'
import { saveSettings } from '@/lib/providers/sync-automation/pass-settings.server'
import {
  estimateRiftboundPass,
  pinExpansion,
  planRiftboundPass,
  RIFTBOUND_PASS,
  readRiftboundStatus,
  runRiftboundAutoTick,
} from '@/lib/providers/sync-automation/riftbound-pass.server'

export const getRiftboundAutoStatus = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readRiftboundStatus())

export const updateRiftboundAutoSettings = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(riftboundSettingsInput))
  .handler(({ data, context }) =>
    saveSettings(RIFTBOUND_PASS, { ...data, interval: data.priceInterval }, context.userId, {
      auto_catalog_interval: data.catalogInterval,
      include_latest_sets: data.includeLatestSets,
    }),
  )

export const setRiftboundExpansionPriority = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(pinInput))
  .handler(({ data }) => pinExpansion(data.expansionId, data.pinned))

export const estimateRiftboundAutoRun = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(() => estimateRiftboundPass())

export const runRiftboundAutoNow = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(runInput))
  .handler(async ({ data: { dryRun } }) =>
    dryRun
      ? { ok: true, dryRun, ...(await planRiftboundPass()) }
      : { ok: true, dryRun, ...(await runRiftboundAutoTick({ force: true })) },
  )
