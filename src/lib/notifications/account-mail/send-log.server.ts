import type { TablesInsert } from '@/lib/backend/database-types'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'

/** Adds a row to the send log. Never throws, because a logging error must not prevent the mail. */
export async function logMailEvent(event: TablesInsert<'email_send_log'>) {
  const { error } = await supabaseAdmin.from('email_send_log').insert(event)
  if (error) console.error('Failed to write the send log', { status: event.status, error: error.message })
}
