/*
 * Shows the bell button with its unread count and the popover that lists the notifications. One
 * useNotifications call feeds the count, the "Mark all read" button and the list, so they agree
 * with each other. Pressing a row in the list comes back here through onOpen, which closes the
 * popover, marks the row as read and follows its link.
 */
import { useRouter } from '@tanstack/react-router'
import { BellIcon } from 'lucide-react'
import { useId, useState } from 'react'
import { CountBadge } from '@/components/ui/count-badge'
import { IconButton } from '@/components/ui/icon-button'
import { Popover, PopoverContent, PopoverTrigger } from '@/components/ui/popover'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import type { BellNotification } from '@/lib/notifications/bell/bell-queries'
import { useNotifications } from '@/lib/notifications/bell/use-notifications'
import { openNotification } from '@/lib/notifications/open-notification'
import { NotificationList } from './NotificationList'

export function NotificationBell() {
  const { user } = useAuth()
  const router = useRouter()
  const notifications = useNotifications()
  const [isOpen, setIsOpen] = useState(false)
  const countId = useId()
  const { unread, markRead, markAllRead } = notifications
  // Has to stay below the hooks: React needs the same hooks in the same order on each render, also
  // when the user signs in or out.
  if (!user) return null

  // The popover is controlled by isOpen, so it has to be closed here. A row that already has a
  // read_at skips markRead, and one without a link only closes the popover and is marked.
  function open({ id, read_at, link }: BellNotification) {
    setIsOpen(false)
    if (!read_at) markRead(id)
    if (link) openNotification(router, link)
  }

  return (
    <Popover open={isOpen} onOpenChange={setIsOpen}>
      <div className="relative flex">
        <PopoverTrigger asChild>
          <IconButton label="Notifications" aria-describedby={countId}>
            <BellIcon />
          </IconButton>
        </PopoverTrigger>
        {/* Outside the button: visible text inside would have to be part of its accessible name. */}
        <CountBadge count={unread} className="top-1 right-1" />
        <span id={countId} hidden>
          {unread} unread
        </span>
      </div>
      <PopoverContent align="end" aria-label="Notifications" className="w-[min(100vw-1rem,25rem)] p-px">
        <div className="flex min-h-12 items-center gap-2 border-line border-b px-3.5">
          <BellIcon aria-hidden className="size-4.5 text-gold" />
          <h2 className="mr-auto text-base">Notifications</h2>
          {unread > 0 && (
            <button type="button" className="link text-sm" onClick={markAllRead}>
              Mark all read
            </button>
          )}
        </div>
        <div className="scrollbar-thin max-h-[60dvh] overflow-y-auto overscroll-contain">
          <NotificationList notifications={notifications} onOpen={open} />
        </div>
      </PopoverContent>
    </Popover>
  )
}
