import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { refetchAfterWrite } from '@/lib/backend/refetch-after-write'
import { useLiveChanges } from '@/lib/backend/use-live-changes'
import { logQueryError } from '@/lib/base/log-query-error'
import { DEAL_KEY } from '@/lib/deals/lifecycle/deal-queries'
import { markThreadRead, type Pair, threadQuery } from './message-queries'

/** The messages of an open conversation: kept live, and marked as read as they arrive. */
export function useThread({ userId, peerId }: Pair) {
  const queryClient = useQueryClient()
  const query = threadQuery({ userId, peerId })
  const thread = useQuery(query)

  // Deals have no live events, so new messages refetch them, too: members often write after a step, and
  // accepting an offer always sends a message.
  useLiveChanges({
    topic: `thread-${userId}-${peerId}`,
    sources: [{ table: 'messages' }],
    keys: [query.queryKey, DEAL_KEY],
    concerns: ({ sender_id, recipient_id }) =>
      (sender_id === userId && recipient_id === peerId) || (sender_id === peerId && recipient_id === userId),
  })

  const unread = thread.data?.filter((message) => message.recipient_id === userId && !message.read_at)
  const unreadUntil = unread?.at(-1)?.created_at
  // biome-ignore lint/correctness/useExhaustiveDependencies: a failed mark is retried after the next read
  useEffect(() => {
    if (!unreadUntil) return
    markThreadRead({ userId, peerId }, unreadUntil)
      .catch((error) => logQueryError('thread', 'mark_read', error))
      .finally(() => {
        void queryClient.invalidateQueries({ queryKey: ['unread-messages', userId] })
        void queryClient.invalidateQueries({ queryKey: ['inbox', userId] })
      })
  }, [unreadUntil, thread.dataUpdatedAt, userId, peerId, queryClient])

  return thread
}

/**
 * Returns a function that refetches the conversation after the user's own message or offer step. It resolves
 * when the screen is up to date.
 */
export function useRefreshThread({ userId, peerId }: Pair) {
  const queryClient = useQueryClient()
  const keys = [threadQuery({ userId, peerId }).queryKey, ['inbox', userId], DEAL_KEY]
  return () => Promise.all(keys.map((queryKey) => refetchAfterWrite(queryClient, queryKey)))
}
