import { createClient } from '@supabase/supabase-js'
import { createMiddleware } from '@tanstack/react-start'
import { getRequest } from '@tanstack/react-start/server'
import type { Database } from '@/lib/backend/database-types'
import { readEnvironment } from '@/lib/backend/read-environment'

/**
 * Middleware for server functions that need a signed-in user. Their handler gets the caller's id, claims and
 * a client that acts as the caller.
 */
export const requireSupabaseAuth = createMiddleware({ type: 'function' }).server(async ({ next }) =>
  next({ context: await authenticate(getRequest()) }),
)

/** Verifies the caller's token. If it is missing or invalid, throws the response to send. */
export async function authenticate(request: Request | undefined) {
  const env = readSettings()
  if (!request?.headers) throw refuse('No request headers available')
  const header = request.headers.get('authorization')
  if (!header) throw refuse('No authorization header provided')
  if (!header.startsWith('Bearer ')) throw refuse('Only Bearer tokens are supported')
  const token = header.slice('Bearer '.length)
  if (!token) throw refuse('No token provided')

  // A new client for each call, so that callers never share one.
  const supabase = createClient<Database>(env.SUPABASE_URL, env.SUPABASE_PUBLISHABLE_KEY, {
    global: { headers: { Authorization: `Bearer ${token}` } },
    auth: { persistSession: false, autoRefreshToken: false },
    db: { retry: false },
  })
  const { data, error } = await supabase.auth.getClaims(token)
  if (error || !data?.claims) throw refuse('Invalid token')
  if (!data.claims.sub) throw refuse('No user ID found in token')
  return { supabase, userId: data.claims.sub, claims: data.claims }
}

function readSettings() {
  try {
    return readEnvironment('SUPABASE_URL', 'SUPABASE_PUBLISHABLE_KEY')
  } catch (error) {
    throw new Response((error as Error).message, { status: 500 })
  }
}

function refuse(reason: string) {
  return new Response(`Unauthorized: ${reason}`, { status: 401 })
}
