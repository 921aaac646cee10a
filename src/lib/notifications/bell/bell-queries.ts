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
  const { data } = await supabase
    .from('notifications')
    .select('*')
    .eq('user_id', userId)
    .order('created_at', { ascending: false })
    // Rows of one transaction have the same time, and must not change their order when one of them is marked
    // as read.
    .order('id')
    .limit(SHOWN)
    .throwOnError()
  return data
}

/** Marks one notification as read, or without an id all of the user's, including those beyond the list. */
export async function markAsRead(userId: string, id?: string) {
  await supabase
    .from('notifications')
    .update({ read_at: new Date().toISOString() })
    .match({ user_id: userId, ...(id && { id }) })
    .is('read_at', null)
    .throwOnError()
}
