import type { BackendClient } from '@/lib/backend/supabase'

/** The signed-in user who calls a server function. RLS limits this client to what they may see. */
export type Caller = { supabase: BackendClient; userId: string }
