import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { supabase } from '@/lib/backend/supabase'

/** How many messages wait for the signed-in user; 0 while that is unknown. */
export function useUnreadMessageCount(): number {
  const { user } = useAuth()
  const queryClient = useQueryClient()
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
      // Without any answer the last count stays, and the cache asks once more.
      if (error && status === 0) throw error
      return count ?? 0
    },
  })

  useEffect(() => {
    if (!userId) return
    const channel = supabase
      .channel(`unread-msg-${userId}`)
      .on(
        'postgres_changes',
        { event: '*', schema: 'public', table: 'messages', filter: `recipient_id=eq.${userId}` },
        () => queryClient.invalidateQueries({ queryKey: ['unread-messages', userId] }),
      )
      .subscribe()
    return () => void supabase.removeChannel(channel)
  }, [userId, queryClient])

  return (userId && data) || 0
}
