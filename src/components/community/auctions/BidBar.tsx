import { GavelIcon, TriangleAlertIcon, ZapIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { CountdownTimer } from '@/components/ui/countdown-timer'
import { formatPrice } from '@/lib/base/format-price'
import type { Auction } from '@/lib/community/auctions/auction-state'

type BidBarProps = {
  auction: Auction
  currentBid: number | null
  hasEnded: boolean
  isOutbid: boolean
  /** Omitted if the viewer may not bid. */
  onBid?: () => void
}

/**
 * The outbid warning and the bid buttons. On phones, where the photo fills the first screen, they stick above
 * the tab bar, together with the price and the time left.
 */
export function BidBar({ auction, currentBid, hasEnded, isOutbid, onBid }: BidBarProps) {
  return (
    <div
      data-bottom-bar
      className="inset-x-0 bottom-0 z-30 grid gap-1.5 border-line border-t bg-ground px-4 pt-1.5 pb-safe-22 flat:pb-1.5 max-md:fixed max-md:flat:static md:contents"
    >
      <p aria-hidden className="flex items-baseline justify-between gap-3 md:hidden">
        <span className="text-ink-soft text-xs">
          <span className="price text-base text-ink">{formatPrice(currentBid ?? auction.starting_bid)}</span>{' '}
          {currentBid === null ? 'starting bid' : hasEnded ? 'final bid' : 'current bid'}
        </span>
        <CountdownTimer endsAt={hasEnded ? null : auction.ends_at} className="text-sm" />
      </p>
      {isOutbid && (
        <p
          role="alert"
          className="flex gap-2 rounded-md bg-warn/10 p-3 font-medium text-md text-warn max-md:gap-1.5 max-md:px-2 max-md:py-1.5 max-md:text-sm"
        >
          <TriangleAlertIcon aria-hidden className="size-5 shrink-0 max-md:size-4" />
          You've been outbid — place a higher bid to stay in.
        </p>
      )}
      {onBid && (
        <div className="flex flex-wrap gap-2.5 *:grow max-md:*:px-3">
          <Button variant="main" onClick={onBid}>
            <GavelIcon aria-hidden />
            Bid Now
          </Button>
          {Boolean(auction.buy_now_price) && (
            <Button variant="ghost" onClick={onBid}>
              <ZapIcon aria-hidden />
              <span className="sr-only">Buy It Now </span>
              {formatPrice(auction.buy_now_price)}
            </Button>
          )}
        </div>
      )}
    </div>
  )
}
