import { queryOptions, skipToken } from '@tanstack/react-query'
import type { Tables } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'

export type BellNotification = Tables<'notifications'>

const SHOWN = 30

export const notificationsQuery = (userId: string | undefined) =>
  queryOptions({
    queryKey: ['notifications', userId],
    queryFn: userId ? () => fetchNewest(userId) : skipToken,
  })

async function fetchNewest(userId: string): Promise<BellNotification[]> {
  // The bell may appear just as its member signs out, and the backend refuses visitors. If the session exists
  // but couldn't be renewed, the read fails instead of returning an empty list.
  const { data: auth, error } = await supabase.auth.getSession()
  if (!auth.session && !error) return []
  const { data } = await supabase
    .from('notifications')
    .select('*')
    .eq('user_id', userId)
    .order('created_at', { ascending: false })
    // Rows from one transaction have the same time. Without a second key, their order could change when one
    // of them is marked as read.
    .order('id')
    .limit(SHOWN)
    .throwOnError()
  return data
}

/**
 * Marks a notification as read. Without an id, marks all of the user's notifications, even those that aren't
 * listed.
 */
export async function markAsRead(userId: string, id?: string) {
  await supabase
    .from('notifications')
    .update({ read_at: new Date().toISOString() })
    .match({ user_id: userId, ...(id && { id }) })
    .is('read_at', null)
    .throwOnError()
}
