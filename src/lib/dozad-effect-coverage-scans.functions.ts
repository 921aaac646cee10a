import { createServerFn } from '@tanstack/react-start'
import { requireCatalogueAdmin } from '@/lib/accounts/auth/require-admin'
import {
  loadBackendCatalog,
  loadFullCatalog,
  loadSavedDeckCatalog,
} from '@/lib/audits/effect-coverage/catalogs.server'
import { readLatestScan, storeScan } from '@/lib/audits/effect-coverage/scan-rows.server'
import { savePayloadSchema } from '@/lib/audits/effect-coverage/scan-schema'

export const getLatestCoverageScan = createServerFn({ method: 'GET' })
  .middleware([requireCatalogueAdmin])
  .handler(({ context }) => readLatestScan(context.supabase))

export const saveCoverageScan = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(savePayloadSchema)
  .handler(({ data, context }) => storeScan(data, context.supabase, context.userId))

export const getAllCardsForCoverage = createServerFn({ method: 'GET' })
  .middleware([requireCatalogueAdmin])
  .handler(({ context }) => loadBackendCatalog(context.supabase))

export const getFullCardCatalog = createServerFn({ method: 'GET' })
  .middleware([requireCatalogueAdmin])
  .handler(({ context }) => loadFullCatalog(context.supabase))

export const getSavedDeckCatalog = createServerFn({ method: 'GET' })
  .middleware([requireCatalogueAdmin])
  .handler(({ context }) => loadSavedDeckCatalog(context.supabase))
