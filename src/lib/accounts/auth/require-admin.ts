import { createMiddleware } from '@tanstack/react-start'
import type { Caller } from '@/lib/backend/caller'
import { requireSupabaseAuth } from './require-supabase-auth'

/** Guards a server function that only admins may call. It runs before the input is looked at. */
export const requireAdmin = createMiddleware({ type: 'function' })
  .middleware([requireSupabaseAuth])
  .server(async ({ next, context }) => {
    await assertAdmin(context, 'Forbidden: admin role required')
    return next()
  })

/** The same, in the words of our own card catalogues. */
export const requireCatalogueAdmin = createMiddleware({ type: 'function' })
  .middleware([requireSupabaseAuth])
  .server(async ({ next, context }) => {
    await assertAdmin(context, 'Admin role required')
    return next()
  })

/**
 * Lets admins and super admins pass, as the row rules do: no account that is suspended. Everybody else, moderators
 * too, gets the refusal as the call's answer.
 */
async function assertAdmin({ supabase }: Caller, refusal: string) {
  const { data: isAdmin } = await supabase.rpc('is_admin').throwOnError()
  if (!isAdmin) throw new Response(refusal, { status: 403 })
}
