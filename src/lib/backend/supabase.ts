import { createClient, type SupabaseClient } from '@supabase/supabase-js'
import type { Database } from './database-types'
import { createOnFirstUse } from './lazy-client'

export type BackendClient = SupabaseClient<Database>

/** The visitor's client: in the browser it acts as the signed-in user, on the server it never has a session. */
export const supabase: BackendClient = createOnFirstUse(() =>
  createClient<Database>(import.meta.env.VITE_SUPABASE_URL, import.meta.env.VITE_SUPABASE_PUBLISHABLE_KEY, {
    // The query cache repeats a failed read itself; both together would leave a page waiting for 15 seconds.
    db: { retry: false },
    auth: {
      storage: typeof window === 'undefined' ? undefined : window.localStorage,
      persistSession: typeof window !== 'undefined',
      autoRefreshToken: typeof window !== 'undefined',
    },
  }),
)
