import type { TablesInsert } from '@/lib/backend/database-types'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'

/** A log that can't be written keeps no mail from leaving. */
export async function logMailEvent(event: TablesInsert<'email_send_log'>) {
  const { error } = await supabaseAdmin.from('email_send_log').insert(event)
  if (error) console.error('Failed to write the send log', { status: event.status, error: error.message })
}
