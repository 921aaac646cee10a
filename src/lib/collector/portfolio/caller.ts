import type { BackendClient } from '@/lib/backend/supabase'

/** A signed-in collector. The row rules give this client only their own rows. */
export type Caller = { supabase: BackendClient; userId: string }
