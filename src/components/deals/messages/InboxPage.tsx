import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { formatDistanceToNow } from 'date-fns'
import { InboxIcon, MessageCircleIcon } from 'lucide-react'
import { AuthPendingShell } from '@/components/accounts/auth/AuthPendingShell'
import { SignInRequired } from '@/components/accounts/auth/SignInRequired'
import { Avatar } from '@/components/ui/avatar'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { GrowingList } from '@/components/ui/growing-list'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useLiveChanges } from '@/lib/backend/use-live-changes'
import { cn } from '@/lib/base/cn'
import { type Conversation, inboxQuery } from '@/lib/deals/messages/message-queries'
import { previewOf } from '@/lib/deals/messages/message-texts'

export function InboxPage() {
  const { user, loading } = useAuth()
  if (loading) return <AuthPendingShell />
  if (!user) {
    return (
      <SignInRequired
        icon={InboxIcon}
        title="Sign in to see your messages"
        description="Your buyer and seller conversations stay private to your account."
        redirect="/messages"
        bullets={[
          'Reply to interested buyers',
          'Track offers per listing',
          'Get instant notifications for new messages',
        ]}
      />
    )
  }
  return (
    <>
      <h1 className="mb-3 flex items-center gap-2.5">
        <InboxIcon aria-hidden className="size-6 text-gold" />
        Messages
      </h1>
      <Conversations userId={user.id} />
    </>
  )
}

function Conversations({ userId }: { userId: string }) {
  const query = inboxQuery(userId)
  const { data: conversations, isLoadingError, refetch } = useQuery(query)
  useLiveChanges({ topic: `inbox-${userId}`, sources: [{ table: 'messages' }], keys: [query.queryKey] })

  if (isLoadingError)
    return <QueryError message="Unable to load your messages. Please try again." onRetry={refetch} />
  if (!conversations) return <Placeholders count={5} className="h-18" />
  if (conversations.length === 0) {
    return (
      <EmptyState
        icon={MessageCircleIcon}
        title="No messages yet"
        action={
          <Button variant="main" asChild>
            <Link to="/browse">Browse listings</Link>
          </Button>
        }
      >
        Start a conversation from any listing.
      </EmptyState>
    )
  }
  return (
    <GrowingList name="conversations" items={conversations} auto>
      {(shown) => (
        <ul className="divide-y divide-line/60">
          {shown.map((conversation) => (
            <li key={conversation.peer_id}>
              <ConversationLink conversation={conversation} />
            </li>
          ))}
        </ul>
      )}
    </GrowingList>
  )
}

function ConversationLink({ conversation }: { conversation: Conversation }) {
  const { peer_id, peer_name, peer_avatar, last_body, last_image, last_at, unread } = conversation
  const { listing_id, listing_title } = conversation
  return (
    <Link
      to="/messages/$peerId"
      params={{ peerId: peer_id }}
      search={{ listing: listing_id ?? undefined }}
      className="-mx-2 flex items-center gap-3 rounded-md px-2 py-3 hover:bg-ink/5"
    >
      <Avatar name={peer_name} src={peer_avatar} className="size-12" />
      <div className="min-w-0 flex-1">
        <p className="flex items-baseline justify-between gap-3">
          <span className="truncate font-semibold">{peer_name || 'Unknown'}</span>
          <time dateTime={last_at} className="shrink-0 text-ink-faint text-xs">
            {formatDistanceToNow(last_at, { addSuffix: true })}
          </time>
        </p>
        {listing_title && <p className="truncate text-ink-faint text-xs">re: {listing_title}</p>}
        <p className="flex items-center justify-between gap-3">
          <span className={cn('truncate text-md', unread > 0 ? 'font-medium' : 'text-ink-soft')}>
            {previewOf(last_body, last_image)}
          </span>
          {unread > 0 && (
            <span className="h-5 min-w-5 shrink-0 rounded-full bg-gold px-1.5 text-center font-bold text-on-gold text-xs tabular-nums leading-5">
              {unread}
              <span className="sr-only"> unread</span>
            </span>
          )}
        </p>
      </div>
    </Link>
  )
}
