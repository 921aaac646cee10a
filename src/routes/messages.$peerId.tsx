/*
 * Renders `ThreadPage` for the `$peerId` path segment, and accepts optional `listing` and `lf`
 * text values in the URL.
 */
import { createFileRoute } from '@tanstack/react-router'
import { ThreadPage } from '@/components/deals/messages/ThreadPage'
import { strict, strictSearch } from '@/lib/app/router/strict-search'

export const Route = createFileRoute('/messages/$peerId')({
  validateSearch: strictSearch({ listing: strict.text(), lf: strict.text() }),
  component: ThreadPage,
})
