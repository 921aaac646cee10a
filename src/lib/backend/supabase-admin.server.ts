import { createClient } from '@supabase/supabase-js'
import type { Database } from './database-types'
import { createOnFirstUse } from './lazy-client'
import { readEnvironment } from './read-environment'

/**
 * Client that bypasses RLS, for jobs, shared catalogue data and code that checks itself what its caller may
 * do.
 */
export const supabaseAdmin = createOnFirstUse(() => {
  const env = readEnvironment('SUPABASE_URL', 'SUPABASE_SERVICE_ROLE_KEY')
  return createClient<Database>(env.SUPABASE_URL, env.SUPABASE_SERVICE_ROLE_KEY, {
    auth: { persistSession: false, autoRefreshToken: false },
    // The callers retry: a page's query cache, or the next run of a job.
    db: { retry: false },
  })
})
