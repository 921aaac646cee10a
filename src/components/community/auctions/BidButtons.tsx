import { GavelIcon, ZapIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { CountdownTimer } from '@/components/ui/countdown-timer'
import { formatPrice } from '@/lib/base/format-price'
import type { Auction } from '@/lib/community/auctions/auction-state'

type BidButtonsProps = { auction: Auction; price: number; onBid: () => void }

/** On a phone the photo fills the first screen, so these stay above the tabs, with the price and the time left. */
export function BidButtons({ auction, price, onBid }: BidButtonsProps) {
  return (
    <div
      data-bottom-bar
      className="inset-x-0 bottom-0 z-30 border-line max-md:fixed max-md:border-t max-md:bg-ground max-md:px-4 max-md:pt-1.5 max-md:pb-safe-18.5"
    >
      <p aria-hidden className="mb-1 flex items-center justify-between gap-3 md:hidden">
        <span className="price leading-5">{formatPrice(price)}</span>
        <CountdownTimer endsAt={auction.ends_at} className="text-sm" />
      </p>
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
    </div>
  )
}
