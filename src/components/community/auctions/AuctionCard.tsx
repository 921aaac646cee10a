/*
 * Renders an auction as a tile that links to its page, with picture, price, badges and a
 * countdown. The helpers from the auction state decide which wording and badges apply, so the tile
 * holds no rules of its own about reserves or popularity. Whether the auction is open changes the
 * price label, the call to bid and the buy-now badge together. Only the highlight for auctions
 * about to end compares against the current time here.
 */
import { Link } from '@tanstack/react-router'
import { GavelIcon, HeartIcon, ZapIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { CountdownTimer } from '@/components/ui/countdown-timer'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import { formatPrice } from '@/lib/base/format-price'
import { transformedImageUrl } from '@/lib/base/images/image-urls'
import { useMounted } from '@/lib/base/use-mounted'
import {
  type AuctionTile,
  getReserveStatus,
  isEndingSoon,
  isHot,
  isOpen,
} from '@/lib/community/auctions/auction-state'

type AuctionCardProps = {
  a: AuctionTile
  /** Whether its picture is among the first on the screen. */
  priority?: boolean
}

/** The tile of an auction. Whether the auction has ended depends on its status, not on the clock. */
export function AuctionCard({ a, priority = false }: AuctionCardProps) {
  // The clock isn't read until the component has mounted. Markup rendered before that therefore
  // doesn't depend on the time, which could differ between server and browser.
  const isEnding = useMounted() && isEndingSoon(a, Date.now())
  // Two results get a badge, 'met' and 'not met'; for any other result the tile says nothing about
  // a reserve.
  const reserve = getReserveStatus(a)
  // The amount and its label both hinge on `current_bid` being null. With a starting bid of 500
  // and no bids, the tile reads 500 "starting"; with a bid of 750 it reads 750 "current bid", or
  // "final bid" once the auction is no longer open.
  return (
    <Panel
      asChild
      className={cn(
        'flex gap-3 p-2.5 transition-colors hover:bg-raised',
        isEnding && 'auction-ending inset-ring-warn',
      )}
    >
      <Link to="/auctions/$id" params={{ id: a.id }}>
        <Picture auction={a} priority={priority} />
        <div className="flex min-w-0 flex-1 flex-col gap-1">
          <p className="line-clamp-2 font-semibold text-md leading-4.5">{a.title}</p>
          <p className="text-ink-faint text-xs">
            <span className="price text-ink text-lg">{formatPrice(a.current_bid ?? a.starting_bid)}</span>{' '}
            {a.current_bid === null ? 'starting' : isOpen(a) ? 'current bid' : 'final bid'}
          </p>
          <div className="flex flex-wrap gap-1">
            <Badge>
              <GavelIcon aria-hidden />
              {a.bid_count} bids
            </Badge>
            <Badge>
              <HeartIcon aria-hidden />
              {a.watch_count}
              <span className="sr-only"> watching</span>
            </Badge>
            {a.no_reserve && <Badge tone="gold">No Reserve</Badge>}
            {reserve === 'met' && <Badge tone="good">Reserve met</Badge>}
            {reserve === 'not met' && <Badge>Reserve</Badge>}
            {isHot(a) && <Badge tone="warn">🔥 Hot</Badge>}
          </div>
          <div className="mt-auto flex items-center gap-2 pt-0.5 text-sm">
            <CountdownTimer endsAt={a.ends_at} />
            {isOpen(a) ? (
              <span className="ml-auto flex shrink-0 items-center gap-1 font-semibold text-gold">
                <ZapIcon aria-hidden className="size-3.5 max-[22rem]:hidden" />
                Bid Now
              </span>
            ) : (
              <span className="ml-auto text-ink-faint">Ended</span>
            )}
          </div>
        </div>
      </Link>
    </Panel>
  )
}

function Picture({ auction, priority }: { auction: AuctionTile; priority: boolean }) {
  // The thumbnail is preferred, and the full image is used only when there is none.
  const photo = auction.thumbnail_url ?? auction.image_url
  // Requests a small rendition, as the picture is shown in a small square. When this gives no URL,
  // the gavel and "No photo" appear instead.
  const src = transformedImageUrl(photo, { width: 320, quality: 80 })
  // The buy-now price goes through `Boolean` because React would print a bare 0 if the price were
  // 0. The badge also disappears when the auction is no longer open.
  return (
    <div className="relative grid size-28 shrink-0 place-items-center overflow-hidden rounded-sm bg-ground max-[22rem]:size-22">
      {src ? (
        <img
          src={src}
          alt={auction.title}
          loading={priority ? 'eager' : 'lazy'}
          className="absolute size-full object-contain"
        />
      ) : (
        <span className="grid justify-items-center gap-1 text-2xs text-ink-faint">
          <GavelIcon aria-hidden className="size-5" />
          No photo
        </span>
      )}
      <Badge variant="overlay" tone="gold" className="absolute top-1 left-1">
        Auction
      </Badge>
      {Boolean(auction.buy_now_price) && isOpen(auction) && (
        <Badge variant="overlay" tone="good" className="absolute bottom-1 left-1">
          BIN
        </Badge>
      )}
    </div>
  )
}
