import { useQuery } from '@tanstack/react-query'
import { MessageCircleIcon } from 'lucide-react'
import { EmptyState } from '@/components/ui/empty-state'
import { Panel } from '@/components/ui/panel'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { formatShortDate } from '@/lib/base/format-date'
import { recentMessagesQuery } from '@/lib/deals/messages/message-queries'
import { previewOf } from '@/lib/deals/messages/message-texts'

/** The user's latest messages from all conversations. */
export function RecentMessages({ userId }: { userId: string }) {
  const { data: messages, isLoadingError, refetch } = useQuery(recentMessagesQuery(userId))
  if (isLoadingError) return <QueryError onRetry={refetch} />
  if (!messages) return <Placeholders count={3} className="h-22" />
  if (messages.length === 0) return <EmptyState icon={MessageCircleIcon} title="No messages yet." />
  return (
    <ul className="grid grid-cols-1 gap-2.5">
      {messages.map(({ id, sender_id, sender, listing, body, image_url, created_at }) => (
        <Panel key={id} asChild>
          <li>
            <p className="flex justify-between gap-3 text-sm">
              <span className="truncate font-semibold">
                {sender_id === userId ? 'You' : sender?.display_name || 'Someone'} →
              </span>
              <span className="shrink-0 text-ink-faint">{formatShortDate(created_at)}</span>
            </p>
            {listing && <p className="truncate text-ink-faint text-xs">re: {listing.title}</p>}
            <p className="mt-1 whitespace-pre-line text-ink-soft text-md">{previewOf(body, image_url)}</p>
          </li>
        </Panel>
      ))}
    </ul>
  )
}
