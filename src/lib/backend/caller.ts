import type { BackendClient } from '@/lib/backend/supabase'

/** The signed-in user behind a server function. The row rules give this client only what is theirs to see. */
export type Caller = { supabase: BackendClient; userId: string }
