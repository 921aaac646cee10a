import type { Tables } from '@/lib/backend/database-types'
import { formatPrice } from '@/lib/base/format-price'
import { MINUTE } from '@/lib/base/time-units'

export type Auction = Tables<'auctions'>

/** The columns that a tile needs. */
export type AuctionTile = Pick<
  Auction,
  | 'id'
  | 'title'
  | 'image_url'
  | 'thumbnail_url'
  | 'starting_bid'
  | 'current_bid'
  | 'reserve_price'
  | 'buy_now_price'
  | 'no_reserve'
  | 'bid_count'
  | 'watch_count'
  | 'ends_at'
  | 'status'
>

export const PHOTO_ROLES = [
  { value: 'front', label: 'Front' },
  { value: 'back', label: 'Back' },
  { value: 'corner', label: 'Corner' },
  { value: 'edge', label: 'Edge' },
  { value: 'surface', label: 'Surface' },
  { value: 'damage', label: 'Damage' },
  { value: 'seal', label: 'Seal' },
  { value: 'other', label: 'Other' },
] as const

export const isOpen = (auction: Pick<Auction, 'status'>) => auction.status === 'active'

export const isHot = (auction: AuctionTile) =>
  isOpen(auction) && (auction.bid_count >= 5 || auction.watch_count >= 10)

export function isEndingSoon(auction: AuctionTile, now: number): boolean {
  const left = Date.parse(auction.ends_at) - now
  return isOpen(auction) && left > 0 && left < 10 * MINUTE
}

/** Whether the reserve price is met; `null` without a reserve price. */
export function getReserveStatus({
  no_reserve,
  reserve_price,
  current_bid,
}: AuctionTile): 'met' | 'not met' | null {
  if (no_reserve || reserve_price === null) return null
  return (current_bid ?? 0) >= reserve_price ? 'met' : 'not met'
}

export const finalPrice = (auction: Auction) => auction.sold_price ?? auction.current_bid ?? 0

/**
 * Returns the lowest bid that the page accepts: one peso above the highest bid or, for the first bid, the
 * starting bid.
 */
export const minimumBid = (startingBid: number, currentBid: number | null) =>
  currentBid === null ? startingBid : Math.round((currentBid + 1) * 100) / 100

/** Returns why a bid is invalid, as far as the page knows. The database makes the final check. */
export function validateBid(amount: number, startingBid: number, currentBid: number | null): string | null {
  if (!Number.isFinite(amount)) return 'Enter a valid bid amount.'
  if (currentBid !== null && amount <= currentBid)
    return 'Your bid must be higher than the current highest bid.'
  const minimum = minimumBid(startingBid, currentBid)
  return amount < minimum ? `Bid must be at least ${formatPrice(minimum)}` : null
}

/** Returns a member's username or display name, without an "@". */
export const handleOf = (member: { username: string; display_name: string } | null, fallback = 'user') =>
  member?.username || member?.display_name || fallback
