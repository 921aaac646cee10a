import { createMiddleware } from '@tanstack/react-start'
import type { Caller } from '@/lib/backend/caller'
import { requireSupabaseAuth } from './require-supabase-auth'

/** Middleware for server functions that only admins may call. It runs before the input is validated. */
export const requireAdmin = createMiddleware({ type: 'function' })
  .middleware([requireSupabaseAuth])
  .server(async ({ next, context }) => {
    await assertAdmin(context, 'Forbidden: admin role required')
    return next()
  })

/** Like `requireAdmin`, with the error message of the functions for our own card catalogues. */
export const requireCatalogueAdmin = createMiddleware({ type: 'function' })
  .middleware([requireSupabaseAuth])
  .server(async ({ next, context }) => {
    await assertAdmin(context, 'Admin role required')
    return next()
  })

/**
 * Throws a 403 response unless the caller is an admin or super admin and not suspended, as in RLS. Moderators
 * are rejected, too.
 */
async function assertAdmin({ supabase }: Caller, refusal: string) {
  const { data: isAdmin } = await supabase.rpc('is_admin').throwOnError()
  if (!isAdmin) throw new Response(refusal, { status: 403 })
}
