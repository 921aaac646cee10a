import { useQuery } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { supabase } from '@/lib/backend/supabase'
import { useLiveChanges } from '@/lib/backend/use-live-changes'

/** Returns the number of the signed-in user's unread messages; 0 while it is unknown. */
export function useUnreadMessageCount(): number {
  const { user } = useAuth()
  const userId = user?.id
  const { data } = useQuery({
    queryKey: ['unread-messages', userId],
    enabled: userId !== undefined,
    queryFn: async () => {
      const { count, error, status } = await supabase
        .from('messages')
        .select('*', { count: 'exact', head: true })
        .eq('recipient_id', userId!)
        .is('read_at', null)
      // Without any response, the last count stays and the query is retried.
      if (error && status === 0) throw error
      return count ?? 0
    },
  })

  useLiveChanges({
    topic: userId && `unread-msg-${userId}`,
    sources: [{ table: 'messages', filter: `recipient_id=eq.${userId}` }],
    keys: [['unread-messages', userId]],
  })

  return (userId && data) || 0
}
