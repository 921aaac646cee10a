/*
 * Renders `AuctionDetail` for the auction named by the `$id` path segment.
 */
import { createFileRoute } from '@tanstack/react-router'
import { AuctionDetail } from '@/components/community/auctions/AuctionDetail'

export const Route = createFileRoute('/auctions/$id')({ component: AuctionDetail })
