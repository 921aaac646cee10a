import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import { fetchJpyRateSettings } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { describeJpyRate } from '@/lib/catalogue/exchange-rates/jpy-to-php'
import { changeManualRate, runForexAutoSync } from '@/lib/catalogue/exchange-rates/refresh-rates.server'
import { fetchPriceIntelligence } from '@/lib/catalogue/price-pages/price-intelligence.server'
import { fetchPricesForCard, findCardsForPriceCheck } from '@/lib/catalogue/price-pages/yuyutei-prices.server'
import { readAutoSyncSettings, updateAutoSyncSettings } from '@/lib/providers/yuyutei/auto-sync.server'
import { ONE_PIECE_SHOP } from '@/lib/providers/yuyutei/games'
import {
  deleteMapping,
  readMappingWorkspace,
  saveMapping,
} from '@/lib/providers/yuyutei/mapping-workspace.server'
import {
  deleteSet,
  listRuns,
  listSets,
  readSetDetail,
  saveSet,
  syncSet,
} from '@/lib/providers/yuyutei/registry.server'
import {
  idInput,
  intervalSchema,
  rateInput,
  setCodeInput,
  setInput,
  setPageInput,
} from '@/lib/providers/yuyutei/registry-schema'
import { shopOrigin } from '@/lib/providers/yuyutei/shop.server'
import { syncAllOnePieceSets } from '@/lib/providers/yuyutei/sync-all.server'

export const getYuyuteiExchangeRate = createServerFn({ method: 'GET' }).handler(async () =>
  describeJpyRate(await fetchJpyRateSettings()),
)

export const getYuyuteiPricesForCard = createServerFn({ method: 'GET' })
  .validator(z.object({ cardCode: z.string().min(1).max(32) }))
  .handler(async ({ data }) => ({ prices: await fetchPricesForCard(data.cardCode) }))

export const searchCardsForPriceCheck = createServerFn({ method: 'POST' })
  .validator(z.object({ query: z.string().trim().min(1).max(80), limit: z.int().min(1).max(50).default(20) }))
  .handler(async ({ data }) => ({ results: await findCardsForPriceCheck(data.query, data.limit) }))

export const getPriceIntelligence = createServerFn({ method: 'GET' })
  .validator(
    z.object({
      cardCode: z.string().min(1).max(32),
      raritySection: z.string().min(1).max(16),
      variantIndex: z.int().min(1).max(50),
    }),
  )
  .handler(({ data }) => fetchPriceIntelligence(data, Date.now()))

export const updateYuyuteiExchangeRate = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(rateInput))
  .handler(({ data, context }) => changeManualRate(data, context.userId))

export const syncYuyuteiForexNow = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(async () => {
    const result = await runForexAutoSync()
    if (!result.ok) throw new Error(result.error)
    return result
  })

/** Returns the shop's origin, for the example URLs in the consoles' forms. */
export const getYuyuteiOrigin = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => shopOrigin())

export const listYuyuteiSets = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listSets(ONE_PIECE_SHOP))

export const upsertYuyuteiSet = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(setInput.extend({ id: z.uuid().optional() })))
  .handler(({ data }) => saveSet(ONE_PIECE_SHOP, data))

export const deleteYuyuteiSet = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(idInput)
  .handler(({ data }) => deleteSet(ONE_PIECE_SHOP, data.id))

export const syncYuyuteiSet = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(setPageInput))
  .handler(({ data, context }) => syncSet(ONE_PIECE_SHOP, data, context.userId))

export const listYuyuteiSyncRuns = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listRuns(ONE_PIECE_SHOP))

export const getYuyuteiSetDetail = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .validator(setCodeInput)
  .handler(({ data }) => readSetDetail(ONE_PIECE_SHOP, data.setCode))

export const syncAllYuyuteiSets = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(({ context }) => syncAllOnePieceSets(context.userId))

export const getYuyuteiAutoSyncSettings = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readAutoSyncSettings(ONE_PIECE_SHOP))

export const updateYuyuteiAutoSyncSettings = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(z.object({ interval: intervalSchema }))
  .handler(async ({ data, context }) => ({
    ok: true,
    ...(await updateAutoSyncSettings(ONE_PIECE_SHOP, data, context.userId)),
  }))

export const getVariantMappingWorkspace = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .validator(z.object({ baseCardCode: z.string().min(1).max(32) }))
  .handler(({ data }) => readMappingWorkspace(data.baseCardCode))

export const setVariantMapping = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(z.object({ priceRowId: z.uuid(), holvaneCardId: z.string().min(1).max(64) }))
  .handler(({ data, context }) => saveMapping(data.priceRowId, data.holvaneCardId, context.userId))

export const deleteVariantMapping = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(idInput)
  .handler(({ data }) => deleteMapping(data.id))
