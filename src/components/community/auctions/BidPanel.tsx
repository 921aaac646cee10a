import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { CountdownTimer } from '@/components/ui/countdown-timer'
import { Panel } from '@/components/ui/panel'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { formatPrice } from '@/lib/base/format-price'
import { type AuctionRecord, type Bid, refreshAuctions } from '@/lib/community/auctions/auction-queries'
import { getReserveStatus } from '@/lib/community/auctions/auction-state'
import { useAuctionEnd } from '@/lib/community/auctions/use-auction-end'
import { AuctionOutcome } from './AuctionOutcome'
import { BidBar } from './BidBar'
import { BidDialog } from './BidDialog'
import { VerificationNotice } from './VerificationNotice'

type BidPanelProps = { auction: AuctionRecord; bids: readonly Bid[] }

export function BidPanel({ auction, bids }: BidPanelProps) {
  const queryClient = useQueryClient()
  const hasEnded = useAuctionEnd(auction)
  const [isBidding, setIsBidding] = useState(false)
  const currentBid = bids[0]?.amount ?? auction.current_bid
  const bidCount = Math.max(bids.length, auction.bid_count)
  const reserve = getReserveStatus(auction)
  const { user } = useAuth()
  const role = useRole(auction)
  // Uses only the bids: the auction's row is fetched separately, and may be a moment older.
  const isOutbid = bids.findIndex((bid) => bid.bidder_id === user?.id) > 0

  return (
    <Panel asChild className="grid grid-cols-1 gap-3">
      <section aria-label="Bidding">
        <div>
          <div className="flex items-center justify-between gap-3">
            <p className="text-ink-soft text-sm">
              {currentBid === null ? 'Starting bid' : hasEnded ? 'Final bid' : 'Current bid'}
            </p>
            <CountdownTimer endsAt={hasEnded ? null : auction.ends_at} className="text-lg" />
          </div>
          <p aria-live="polite" className="price text-3xl">
            {formatPrice(currentBid ?? auction.starting_bid)}
          </p>
          <div className="mt-1 text-ink-faint text-sm">
            {currentBid !== null && <p>Started at {formatPrice(auction.starting_bid)}</p>}
            <p>
              {bidCount} {bidCount === 1 ? 'bid' : 'bids'} · {auction.watch_count} watching
            </p>
            {reserve && (
              <p>
                Reserve: <b className={reserve === 'met' ? 'text-good' : 'text-ink-soft'}>{reserve}</b>
              </p>
            )}
          </div>
        </div>
        <BidBar
          auction={auction}
          currentBid={currentBid}
          hasEnded={hasEnded}
          isOutbid={!hasEnded && isOutbid}
          onBid={!hasEnded && role === 'bidder' ? () => setIsBidding(true) : undefined}
        />
        {hasEnded ? <AuctionOutcome auction={auction} /> : NOTICES[role]}
        <BidDialog
          open={isBidding}
          onOpenChange={setIsBidding}
          auctionId={auction.id}
          startingBid={auction.starting_bid}
          currentBid={currentBid}
          buyNow={auction.buy_now_price || null}
          onPlaced={() => refreshAuctions(queryClient)}
        />
      </section>
    </Panel>
  )
}

/** Returns the viewer's role, which decides whether they may bid. */
function useRole(auction: AuctionRecord): keyof typeof NOTICES {
  const { user, profile, loading } = useAuth()
  if (!user || loading) return 'visitor'
  if (user.id === auction.seller_id) return 'seller'
  // If the profile couldn't be loaded, the user may try to bid: the database rejects unverified bidders.
  return profile?.verified === false ? 'unverified' : 'bidder'
}

const NOTICES = {
  visitor: null,
  bidder: null,
  seller: <p className="text-ink-soft text-md">You're the seller. You can't bid on your own auction.</p>,
  unverified: (
    <VerificationNotice title="Verification required to participate in auctions.">
      Holvane auctions are limited to verified users to reduce joy bidding, fake accounts, and non-paying
      winners.
    </VerificationNotice>
  ),
}
