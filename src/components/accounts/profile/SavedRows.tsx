/*
 * Turns each kind of saved item into a row for the saved lists. Listings, auctions and LF posts
 * are mapped to the props of the shared `SavedRow`, which draws picture, title, price, status,
 * owner and button. Watched cards are drawn separately, because their row links to no page or
 * owner.
 */
import { Link, type LinkProps } from '@tanstack/react-router'
import type { ComponentProps } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { LF_STATUSES } from '@/data/marketplace'
import { formatPrice } from '@/lib/base/format-price'
import type { SavedAuction } from '@/lib/community/auctions/auction-list-queries'
import { handleOf, isOpen } from '@/lib/community/auctions/auction-state'
import type { SavedLfPost } from '@/lib/community/lf/lf-list-queries'
import type { SavedCard } from '@/lib/discovery/watches/saved-cards'
import { listingStatusLabel, type SavedListing } from '@/lib/discovery/wishlist/wishlist-queries'
import { labelOf } from '@/lib/listings/labels'
import { findCover } from '@/lib/listings/listing-card-data'
import { RowPhoto } from './RowPhoto'

/**
 * The final `|| null` matters: `undefined` would make `SavedRow` drop the picture column, while
 * `null` keeps it with a placeholder.
 */
export function SavedListingRow({ item }: { item: SavedListing }) {
  return (
    <SavedRow
      page={{ to: '/listing/$id', params: { id: item.id } }}
      photo={item.thumbnail_url || findCover(item.listing_images)?.image_url || null}
      title={item.title}
      price={formatPrice(item.price)}
      status={listingStatusLabel(item)}
      ownerId={item.seller_id}
      ownerName={handleOf(item.seller, 'Seller')}
    />
  )
}

export function SavedAuctionRow({ item }: { item: SavedAuction }) {
  // Both conditions are needed: an auction can still be marked as open although its end time has
  // passed. The clock is read while rendering, so a visible row turns to "Ended" only with its
  // next render.
  const isActive = isOpen(item) && Date.parse(item.ends_at) > Date.now()
  // Without a bid, `current_bid` is empty and the row shows the starting price: a starting bid of
  // 20 and no current one gives "Starting" and the formatted 20.
  return (
    <SavedRow
      page={{ to: '/auctions/$id', params: { id: item.id } }}
      photo={item.thumbnail_url ?? item.image_url}
      title={item.title}
      price={
        item.current_bid
          ? `Current ${formatPrice(item.current_bid)}`
          : `Starting ${formatPrice(item.starting_bid)}`
      }
      status={isActive ? { label: 'Active', tone: 'gold' } : { label: 'Ended', tone: 'neutral' }}
      ownerId={item.seller_id}
      ownerName={handleOf(item.seller, 'Seller')}
    />
  )
}

export function SavedLfRow({ item }: { item: SavedLfPost }) {
  // Any status other than `open` and `found` gets the neutral tone.
  const tone = item.status === 'open' ? 'gold' : item.status === 'found' ? 'good' : 'neutral'
  // Leaves out `photo`, so the row starts with its text. A missing or zero budget also leaves out
  // the price line, instead of showing "Up to" with nothing useful behind it.
  return (
    <SavedRow
      page={{ to: '/lf/$id', params: { id: item.id } }}
      title={item.title}
      price={item.budget_max ? `Up to ${formatPrice(item.budget_max)}` : undefined}
      status={{ label: labelOf(LF_STATUSES, item.status), tone }}
      ownerId={item.user_id}
      ownerName={handleOf(item.user, 'User')}
    />
  )
}

export function SavedCardRow({ item }: { item: SavedCard }) {
  // Set and number are joined only if present: "ABC" and "12" give "ABC · 12", and "ABC" alone
  // stands without a dot. If both are missing, the joined text is empty and the fixed sentence
  // takes its place.
  return (
    <Panel asChild className="flex items-center gap-3">
      <li>
        <div className="min-w-0 flex-1">
          <h4 className="truncate font-semibold">{item.name || item.card_key}</h4>
          <p className="truncate text-ink-soft text-sm">
            {[item.set_code, item.card_number].filter(Boolean).join(' · ') || 'Watching for matches'}
          </p>
        </div>
        <Badge tone="gold">Watching</Badge>
      </li>
    </Panel>
  )
}

type SavedRowProps = {
  /**
   * Spread onto both the picture's link and the button, so the two can't lead to different pages.
   */
  page: LinkProps
  /** The picture's URL. `null` shows a placeholder; if it is omitted, the row has no picture. */
  photo?: string | null
  title: string
  /**
   * Already formatted, including words such as "Current"; the row prints it as it is.
   */
  price?: string
  /**
   * The tone's type is taken from `Badge`, so a tone that the badge doesn't know fails to compile.
   */
  status: { label: string; tone: ComponentProps<typeof Badge>['tone'] }
  /**
   * Opens the seller page, also for the member who wrote an LF post.
   */
  ownerId: string
  /**
   * Passed without the "@", which the row adds.
   */
  ownerName: string
}

/** A saved item that has a page and an owner. */
function SavedRow({ page, photo, title, price, status, ownerId, ownerName }: SavedRowProps) {
  // Compares with `undefined` explicitly, since a plain truthiness check would also drop the
  // placeholder for `null`.
  return (
    <Panel asChild className="flex items-center gap-3">
      <li>
        {photo !== undefined && (
          <Link {...page} aria-hidden tabIndex={-1} className="flex shrink-0">
            <RowPhoto src={photo} />
          </Link>
        )}
        <div className="min-w-0 flex-1">
          <h4 className="wrap-anywhere line-clamp-2 font-semibold">{title}</h4>
          {price && <p className="price">{price}</p>}
          <p className="mt-1 flex flex-wrap items-center gap-x-1.5 text-sm">
            <Badge tone={status.tone} className="shrink-0">
              {status.label}
            </Badge>
            <Link to="/seller/$id" params={{ id: ownerId }} className="touch-target min-w-0 text-gold">
              <span className="block truncate">@{ownerName}</span>
            </Link>
          </p>
        </div>
        <Button size="sm" asChild>
          <Link {...page} aria-label={`View ${title}`}>
            View
          </Link>
        </Button>
      </li>
    </Panel>
  )
}
