import { createMiddleware } from '@tanstack/react-start'
import { assertAdmin } from './assert-admin.server'
import { requireSupabaseAuth } from './require-supabase-auth'

/** Guards a server function that only admins may call. It runs before the input is looked at. */
export const requireAdmin = createMiddleware({ type: 'function' })
  .middleware([requireSupabaseAuth])
  .server(async ({ next, context }) => {
    await assertAdmin(context.userId, 'Forbidden: admin role required')
    return next()
  })

/** The same, in the words of our own card catalogues. */
export const requireCatalogueAdmin = createMiddleware({ type: 'function' })
  .middleware([requireSupabaseAuth])
  .server(async ({ next, context }) => {
    await assertAdmin(context.userId, 'Admin role required')
    return next()
  })
