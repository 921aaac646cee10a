/*
 * Renders `InboxPage` at `/messages`; a path with a further segment opens `/messages/$peerId`.
 */
import { createFileRoute } from '@tanstack/react-router'
import { InboxPage } from '@/components/deals/messages/InboxPage'

export const Route = createFileRoute('/messages/')({ component: InboxPage })
