import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'

export const LOG_LIMIT = 200

export const auditLogQuery = () => queryOptions({ queryKey: ['admin-logs'], queryFn: fetchAuditLog })

async function fetchAuditLog() {
  const { data } = await supabase
    .from('moderation_logs')
    .select('*, admin:profiles!moderation_logs_admin_id_fkey (username)')
    .order('created_at', { ascending: false })
    .limit(LOG_LIMIT)
    .throwOnError()
  return data
}
