/*
 * Loads a member's saved listings and shows them as rows with picture, title, price, status and
 * seller. `SavedListings` settles the error, loading and empty cases first, so `SavedListingRow`
 * always gets a complete listing.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { formatPrice } from '@/lib/base/format-price'
import {
  listingStatusLabel,
  type SavedListing,
  savedListingsQuery,
} from '@/lib/discovery/wishlist/wishlist-queries'
import { findCover } from '@/lib/listings/listing-card-data'
import { RowPhoto } from './RowPhoto'

export function SavedListings({ userId }: { userId: string }) {
  const { data: listings, isError, refetch } = useQuery(savedListingsQuery(userId))
  // Checked before the missing data: after a failed first load `listings` is undefined as well,
  // and the skeleton would stay for good.
  if (isError) return <QueryError compact onRetry={refetch} />
  if (!listings) return <Skeleton className="h-26 rounded-md" />
  // An empty array is truthy, so it passes the check above and needs its own case.
  if (listings.length === 0) {
    return <EmptyState title="No saved listings yet.">Tap the heart on a listing to find it here.</EmptyState>
  }
  return (
    <ul className="grid grid-cols-1 gap-2.5">
      {listings.map((listing) => (
        <SavedListingRow key={listing.id} listing={listing} />
      ))}
    </ul>
  )
}

function SavedListingRow({ listing }: { listing: SavedListing }) {
  const { id, title, price, thumbnail_url, listing_images, seller } = listing
  // The status is worked out from the whole listing, not from a single column passed in here.
  const { label, tone } = listingStatusLabel(listing)
  return (
    <Panel asChild className="flex items-center gap-3">
      <li>
        <Link to="/listing/$id" params={{ id }} aria-hidden tabIndex={-1} className="flex shrink-0">
          <RowPhoto src={thumbnail_url || findCover(listing_images)?.image_url} />
        </Link>
        <div className="min-w-0 flex-1">
          <h4 className="truncate font-semibold">{title}</h4>
          <p className="price">{formatPrice(price)}</p>
          <p className="mt-1 flex items-center gap-1.5 text-ink-soft text-sm">
            <Badge tone={tone} className="shrink-0">
              {label}
            </Badge>
            <span className="truncate">@{seller?.username || seller?.display_name || 'Seller'}</span>
          </p>
        </div>
        <Button size="sm" asChild>
          <Link to="/listing/$id" params={{ id }} aria-label={`View ${title}`}>
            View
          </Link>
        </Button>
      </li>
    </Panel>
  )
}
