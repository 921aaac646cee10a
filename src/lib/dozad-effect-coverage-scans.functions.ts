import { createMiddleware, createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import {
  loadBackendCatalog,
  loadFullCatalog,
  loadSavedDeckCatalog,
} from '@/lib/audits/effect-coverage/catalogs.server'
import { readLatestScan, storeScan } from '@/lib/audits/effect-coverage/scan-rows.server'
import { savePayloadSchema } from '@/lib/audits/effect-coverage/scan-schema'

const requireAdmin = createMiddleware({ type: 'function' })
  .middleware([requireSupabaseAuth])
  .server(async ({ context, next }) => {
    if (!(await context.supabase.rpc('is_admin')).data) throw new Error('Admin role required')
    return next()
  })

export const getLatestCoverageScan = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(({ context }) => readLatestScan(context.supabase))

export const saveCoverageScan = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(savePayloadSchema)
  .handler(({ data, context }) => storeScan(data, context.supabase, context.userId))

export const getAllCardsForCoverage = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(({ context }) => loadBackendCatalog(context.supabase))

export const getFullCardCatalog = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(({ context }) => loadFullCatalog(context.supabase))

export const getSavedDeckCatalog = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(({ context }) => loadSavedDeckCatalog(context.supabase))
