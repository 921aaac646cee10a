/*
 * Renders `NewAuction`. The router ranks the fixed `new` segment above `$id`, so `/auctions/new`
 * doesn't open the detail page.
 */
import { createFileRoute } from '@tanstack/react-router'
import { NewAuction } from '@/components/community/auctions/NewAuction'

export const Route = createFileRoute('/auctions/new')({
  head: () => ({ meta: [{ title: 'Start an Auction — Holvane' }] }),
  component: NewAuction,
})
