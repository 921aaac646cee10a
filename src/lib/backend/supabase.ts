import { createClient, type SupabaseClient } from '@supabase/supabase-js'
import type { Database } from './database-types'
import { createOnFirstUse } from './lazy-client'

export type BackendClient = SupabaseClient<Database>

const isInBrowser = typeof window !== 'undefined'

/**
 * The visitor's client: in the browser it acts as the signed-in user, on the server it never has a session. It
 * keeps the session in the browser's local storage, or just for the page where people have blocked that.
 *
 * End reads and writes with `.throwOnError()`: the `error` of an answer is a plain object, which error screens and
 * `instanceof Error` don't know.
 */
export const supabase: BackendClient = createOnFirstUse(() =>
  createClient<Database>(import.meta.env.VITE_SUPABASE_URL, import.meta.env.VITE_SUPABASE_PUBLISHABLE_KEY, {
    auth: { persistSession: isInBrowser, autoRefreshToken: isInBrowser },
    // The query cache tries again. Both together would hide a failure for 15 seconds, and hold up the server.
    db: { retry: false },
  }),
)
