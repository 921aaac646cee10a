/*
 * Ties a cached query, a live subscription and a mutation to one query key. The list comes only
 * from the query: marking changes the backend and then invalidates that key, and nothing edits the
 * cached rows directly.
 */
import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useLiveChanges } from '@/lib/backend/use-live-changes'
import { logQueryError } from '@/lib/base/log-query-error'
import { markAsRead, notificationsQuery } from './bell-queries'

export type Notifications = ReturnType<typeof useNotifications>

/** The signed-in user's newest notifications, kept up to date. */
export function useNotifications() {
  const userId = useAuth().user?.id
  const queryClient = useQueryClient()
  const query = notificationsQuery(userId)
  // Empty while loading, after a failed first load and without a user, so callers need the two
  // flags to tell these apart.
  const { data: items = [], isLoading, isError, refetch } = useQuery(query)
  useLiveChanges({
    topic: userId && `notifications-${userId}`,
    sources: [{ table: 'notifications', filter: `user_id=eq.${userId}` }],
    keys: [query.queryKey],
  })

  const marking = useMutation({
    // An undefined id marks everything. Without a user, this resolves without a request.
    mutationFn: async (id: string | undefined) => userId && markAsRead(userId, id),
    // Shows no toast, because the row simply stays unread, and the user is already opening another page.
    onError: (error) => logQueryError('notifications', 'mark read', error),
    onSettled: () => queryClient.invalidateQueries({ queryKey: query.queryKey }),
  })
  // Counts only the loaded rows, so it never exceeds the query's limit of 30.
  const unread = items.filter(({ read_at }) => !read_at).length

  return {
    items,
    unread,
    isLoading,
    isError,
    retry: refetch,
    markRead: (id: string) => marking.mutate(id),
    markAllRead: () => {
      if (unread > 0) marking.mutate(undefined)
    },
  }
}
