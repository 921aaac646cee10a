import { useQueryClient } from '@tanstack/react-query'
import { TriangleAlertIcon } from 'lucide-react'
import { useState } from 'react'
import { CountdownTimer } from '@/components/ui/countdown-timer'
import { Panel } from '@/components/ui/panel'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { formatPrice } from '@/lib/base/format-price'
import { type AuctionRecord, type Bid, refreshAuctions } from '@/lib/community/auctions/auction-queries'
import { judgeReserve } from '@/lib/community/auctions/auction-state'
import { useAuctionEnd } from '@/lib/community/auctions/use-auction-end'
import { AuctionOutcome } from './AuctionOutcome'
import { BidButtons } from './BidButtons'
import { BidDialog } from './BidDialog'
import { VerificationNotice } from './VerificationNotice'

type BidPanelProps = { auction: AuctionRecord; bids: readonly Bid[] }

export function BidPanel({ auction, bids }: BidPanelProps) {
  const queryClient = useQueryClient()
  const hasEnded = useAuctionEnd(auction)
  const [isBidding, setIsBidding] = useState(false)
  const currentBid = bids[0]?.amount ?? auction.current_bid
  const bidCount = Math.max(bids.length, auction.bid_count)
  const reserve = judgeReserve(auction)

  return (
    <Panel asChild className="grid grid-cols-1 gap-3">
      <section aria-label="Bidding">
        <div>
          <div className="flex items-center justify-between gap-3">
            <p className="text-ink-soft text-sm">{currentBid === null ? 'Starting bid' : 'Current bid'}</p>
            <CountdownTimer endsAt={auction.ends_at} className="text-lg" />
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
        {hasEnded ? (
          <AuctionOutcome auction={auction} />
        ) : (
          <BidControls auction={auction} bids={bids} onBid={() => setIsBidding(true)} />
        )}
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

function BidControls({ auction, bids, onBid }: BidPanelProps & { onBid: () => void }) {
  const { user, profile, loading } = useAuth()
  if (!user || loading) return null
  if (user.id === auction.seller_id) {
    return <p className="text-ink-soft text-md">You're the seller. You can't bid on your own auction.</p>
  }
  // By the history alone: the auction's row is read apart from it, and may be a moment behind.
  const isOutbid = bids.findIndex((bid) => bid.bidder_id === user.id) > 0
  return (
    <>
      {isOutbid && (
        <p role="alert" className="flex gap-2 rounded-md bg-warn/10 p-3 font-medium text-md text-warn">
          <TriangleAlertIcon aria-hidden className="size-5 shrink-0" />
          You've been outbid — place a higher bid to stay in.
        </p>
      )}
      {profile?.verified ? (
        <BidButtons
          auction={auction}
          price={bids[0]?.amount ?? auction.current_bid ?? auction.starting_bid}
          onBid={onBid}
        />
      ) : (
        <VerificationNotice title="Verification required to participate in auctions.">
          Holvane auctions are limited to verified users to reduce joy bidding, fake accounts, and non-paying
          winners.
        </VerificationNotice>
      )}
    </>
  )
}
