import { createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'

/** Returns whom the server takes the caller for, and the rows that they may read. */
export const whoAmI = createServerFn()
  .middleware([requireSupabaseAuth])
  .handler(async ({ context: { supabase, userId, claims } }) => {
    const { data } = await supabase.from('notification_prefs').select('user_id').throwOnError()
    return Response.json({ userId, role: claims.role, readable: data.map((row) => row.user_id) })
  })
