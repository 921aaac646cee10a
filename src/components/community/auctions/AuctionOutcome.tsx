import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { ShieldCheckIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { QueryError } from '@/components/ui/query-error'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { formatPrice } from '@/lib/base/format-price'
import {
  type AuctionRecord,
  auctionSaleQuery,
  refreshAuctions,
} from '@/lib/community/auctions/auction-queries'
import { finalPrice, handleOf } from '@/lib/community/auctions/auction-state'
import { AuctionConfirmSaleDialog } from './AuctionConfirmSaleDialog'

/** How the auction ended, and the status of the sale to its winner. */
export function AuctionOutcome({ auction }: { auction: AuctionRecord }) {
  const { user } = useAuth()
  const queryClient = useQueryClient()
  const { winner, seller_id } = auction
  const { data: sale, isError, refetch } = useQuery(auctionSaleQuery(auction.id, user !== null))
  const [isConfirming, setIsConfirming] = useState(false)
  const isSeller = user?.id === seller_id
  const peerId = winner && (isSeller ? winner.id : user?.id === winner.id ? seller_id : null)

  return (
    <div className="grid grid-cols-1 gap-2.5 border-line border-t pt-3">
      <div role="status">
        {sale?.buyer_confirmed ? (
          <p className="flex items-center gap-1.5 font-semibold text-good">
            <ShieldCheckIcon aria-hidden className="size-5" />
            Verified Auction Sale
          </p>
        ) : (
          <p className="font-semibold">
            {sale && (sale.buyer_rejected ? 'Buyer rejected' : 'Pending buyer confirmation')}
            {!sale && (winner ? 'Auction won' : 'Auction ended')}
          </p>
        )}
        {winner && (
          <p className="text-ink-soft text-md">
            Winner: @{handleOf(winner)} · {formatPrice(finalPrice(auction))}
          </p>
        )}
      </div>
      {peerId && (
        <Button asChild variant="ghost">
          <Link to="/messages/$peerId" params={{ peerId }}>
            Open conversation
          </Link>
        </Button>
      )}
      {peerId && isError && sale === undefined && <QueryError compact onRetry={refetch} />}
      {isSeller && winner && sale === null && (
        <Button variant="main" onClick={() => setIsConfirming(true)}>
          <ShieldCheckIcon aria-hidden />
          Confirm Auction Sale
        </Button>
      )}
      {sale && (
        <Button asChild variant="ghost">
          <Link to="/sale-confirmation/$id" params={{ id: sale.id }}>
            View confirmation
          </Link>
        </Button>
      )}
      <AuctionConfirmSaleDialog
        open={isConfirming}
        onOpenChange={setIsConfirming}
        auction={auction}
        onConfirmed={() => refreshAuctions(queryClient)}
      />
    </div>
  )
}
