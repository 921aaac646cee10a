import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useSyncExternalStore } from 'react'
import { settleEndedAuctions } from './auction-list-queries'
import { AUCTION_POLL_MS, refreshAuctions } from './auction-queries'
import { type Auction, isOpen } from './auction-state'

function watchClock(onTick: () => void) {
  const timer = setInterval(onTick, 250)
  return () => clearInterval(timer)
}

/**
 * Returns whether bidding is over, by the auction's status or by the clock. Rerenders only when that changes.
 * While the time is up but the auction is still open, requests its settlement repeatedly, because this
 * device's clock may be ahead of the backend's.
 */
export function useAuctionEnd(auction: Auction): boolean {
  const queryClient = useQueryClient()
  const isTimeUp = useSyncExternalStore(
    watchClock,
    () => Date.parse(auction.ends_at) <= Date.now(),
    () => false,
  )
  const isOverdue = isTimeUp && isOpen(auction)

  useEffect(() => {
    if (!isOverdue) return
    const settle = () => settleEndedAuctions().then(() => refreshAuctions(queryClient))
    void settle()
    const timer = setInterval(settle, AUCTION_POLL_MS)
    return () => clearInterval(timer)
  }, [isOverdue, queryClient])

  return isTimeUp || !isOpen(auction)
}
