/*
 * Renders the content of the bell's popover: a loading line, an error with a retry button, an
 * empty message or the rows. The checks run in that order, and the first that applies wins. Each
 * row is a button that hands its whole notification back through onOpen, so the parent decides
 * what opening means.
 */
import { BellIcon } from 'lucide-react'
import { useState } from 'react'
import { QueryError } from '@/components/ui/query-error'
import { cn } from '@/lib/base/cn'
import { formatTimeSince } from '@/lib/base/relative-time'
import type { BellNotification } from '@/lib/notifications/bell/bell-queries'
import type { Notifications } from '@/lib/notifications/bell/use-notifications'
import { KindBadge } from './KindBadge'

type NotificationListProps = {
  notifications: Notifications
  onOpen: (notification: BellNotification) => void
}

export function NotificationList({ notifications, onOpen }: NotificationListProps) {
  const { items, isLoading, isError, retry } = notifications
  // Date.now is passed as a function, so React calls it once, on the first render. All rows
  // measure their age from this one moment, and later renders don't shift the times.
  const [openedAt] = useState(Date.now)
  if (isLoading) {
    return (
      <p role="status" className="py-14 text-center text-ink-soft">
        Loading…
      </p>
    )
  }
  // An error only takes over when there is nothing to show. If a later load fails while items are
  // still held, the list stays.
  if (isError && items.length === 0) {
    return (
      <div className="p-3">
        <QueryError
          compact
          message="Unable to load your notifications."
          onRetry={retry}
          replacesRouteContent={false}
        />
      </div>
    )
  }
  // Reached only after loading has ended without an error, so an empty list really means there are
  // no notifications.
  if (items.length === 0) {
    return (
      <p className="grid justify-items-center gap-2.5 py-9 text-ink-soft">
        <BellIcon aria-hidden className="size-10 opacity-40" strokeWidth={1.5} />
        You're all caught up.
      </p>
    )
  }
  return (
    <ul className="divide-y divide-ink/10">
      {items.map((item) => (
        <li key={item.id}>
          <NotificationRow notification={item} now={openedAt} onClick={() => onOpen(item)} />
        </li>
      ))}
    </ul>
  )
}

type NotificationRowProps = { notification: BellNotification; now: number; onClick: () => void }

/**
 * An empty read_at marks the row as unread in two ways: a tinted background, and a dot whose label
 * tells screen readers the same.
 */
function NotificationRow({ notification, now, onClick }: NotificationRowProps) {
  const { type, title, body, created_at, read_at } = notification
  return (
    <button
      type="button"
      className={cn(
        '-outline-offset-2 flex w-full items-start gap-3 px-3.5 py-3 text-start hover:bg-ink/6',
        !read_at && 'bg-gold/12',
      )}
      onClick={onClick}
    >
      <KindBadge type={type} />
      <span className="min-w-0 flex-1">
        <span className="block truncate font-semibold text-md">{title}</span>
        {body && <span className="line-clamp-2 text-ink-soft text-sm">{body}</span>}
        <time dateTime={created_at} className="mt-0.5 block text-ink-soft text-xs">
          {formatTimeSince(created_at, now)}
        </time>
      </span>
      {!read_at && (
        <span role="img" aria-label="Unread" className="mt-1.5 size-2 shrink-0 rounded-full bg-gold" />
      )}
    </button>
  )
}
