/*
 * Binds the shared set registry to the Gundam shop and offers it to pages as server functions.
 * Everything but the exchange rate passes `requireAdmin` first, and its context supplies the id of
 * the user who starts a sync or changes settings. Reads use GET and changes use POST. The work
 * itself happens in the registry and sync modules, which receive `GUNDAM_SHOP` where they serve
 * more than one shop.
 */
import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import { fetchJpyRateSettings } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { describeJpyRate } from '@/lib/catalogue/exchange-rates/jpy-to-php'
import {
  readAutoSyncSettings,
  readGundamSetsPerRun,
  updateAutoSyncSettings,
} from '@/lib/providers/yuyutei/auto-sync.server'
import { GUNDAM_SHOP } from '@/lib/providers/yuyutei/games'
import {
  deleteSet,
  listRuns,
  listSets,
  readGundamAliasCoverage,
  readSetDetail,
  saveSet,
  syncSet,
} from '@/lib/providers/yuyutei/registry.server'
import {
  idInput,
  intervalSchema,
  setCodeInput,
  setInput,
  setPageInput,
  setsPerRunSchema,
} from '@/lib/providers/yuyutei/registry-schema'
import { syncAllGundamSets } from '@/lib/providers/yuyutei/sync-all.server'

/** Returns the yen rate for the Gundam pages, or the fallback rate if the settings can't be read. */
export const getGundamYuyuteiExchangeRate = createServerFn({ method: 'GET' }).handler(async () => {
  // A failed read is logged and becomes `null`, so the pages still get a rate and the cause stays
  // visible in the server log.
  const settings = await fetchJpyRateSettings().catch((error: unknown) => {
    console.error('[gundam-yuyutei] the yen rate cannot be read:', error)
    return null
  })
  // The fields are picked one by one, so anything else `describeJpyRate` returns doesn't reach the
  // client. A new field must be added in both lines.
  const { jpyToPhp, activeSource, forexSource, forexLastSyncedAt, forexLastStatus, updatedAt } =
    describeJpyRate(settings)
  return { jpyToPhp, activeSource, forexSource, forexLastSyncedAt, forexLastStatus, updatedAt }
})

export const listGundamYuyuteiSets = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listSets(GUNDAM_SHOP))

export const upsertGundamYuyuteiSet = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(setInput))
  .handler(({ data }) => saveSet(GUNDAM_SHOP, data))

export const deleteGundamYuyuteiSet = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(idInput)
  .handler(({ data }) => deleteSet(GUNDAM_SHOP, data.id))

/**
 * Syncs the one set described by the input, on behalf of the signed-in admin.
 */
export const syncGundamYuyuteiSet = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(setPageInput))
  .handler(({ data, context }) => syncSet(GUNDAM_SHOP, data, context.userId))

export const listGundamYuyuteiSyncJobs = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listRuns(GUNDAM_SHOP))

export const getGundamYuyuteiSetDetail = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .validator(setCodeInput)
  .handler(({ data }) => readSetDetail(GUNDAM_SHOP, data.setCode))

/**
 * The whole input may be absent, hence `data?.limit`. Without a limit, `syncAllGundamSets`
 * receives `undefined` and has to settle the number itself.
 */
export const syncAllGundamYuyuteiSets = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(z.object({ limit: setsPerRunSchema.optional() }).optional())
  .handler(({ data, context }) => syncAllGundamSets(context.userId, data?.limit))

export const reportGundamAliasCoverage = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readGundamAliasCoverage())

/**
 * The limit per run is read separately. It comes after the spread, so it wins over a field of the
 * same name in the shared settings.
 */
export const getGundamAutoSyncSettings = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(async () => ({
    ...(await readAutoSyncSettings(GUNDAM_SHOP)),
    maxSetsPerRun: await readGundamSetsPerRun(),
  }))

/**
 * Both fields are optional, so a caller can change one and omit the other. The result confirms the
 * update but doesn't return the new settings; a page has to read them again.
 */
export const updateGundamAutoSyncSettings = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(
    parseInput(z.object({ interval: intervalSchema.optional(), maxSetsPerRun: setsPerRunSchema.optional() })),
  )
  .handler(async ({ data, context }) => {
    await updateAutoSyncSettings(GUNDAM_SHOP, data, context.userId)
    return { ok: true }
  })
