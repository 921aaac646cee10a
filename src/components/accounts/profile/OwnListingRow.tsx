import { useMutation } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { CircleCheckIcon, ClockIcon, LockOpenIcon, PencilIcon, Trash2Icon } from 'lucide-react'
import { MarkSold, Reserve } from '@/components/deals/ListingDialogs'
import { SaleStatusBadge } from '@/components/deals/sales/SaleStatusBadge'
import { StatusBadge } from '@/components/listings/StatusBadge'
import { Badge } from '@/components/ui/badge'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import { formatPrice } from '@/lib/base/format-price'
import { toast } from '@/lib/base/toast'
import {
  deleteListing,
  describeSaleAge,
  type OwnListing,
  releaseListing,
} from '@/lib/listings/own-listing-queries'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'
import { RowPhoto } from './RowPhoto'

export function OwnListingRow({ listing }: { listing: OwnListing }) {
  return (
    <Panel asChild className="flex flex-wrap gap-x-3">
      <li>
        <Link
          to="/listing/$id"
          params={{ id: listing.id }}
          aria-label={listing.title}
          className="flex shrink-0 self-start"
        >
          <RowPhoto src={listing.listing_images[0]?.image_url} />
        </Link>
        <div className="min-w-0 flex-1">
          <h3 className="line-clamp-2">{listing.title}</h3>
          <p className="price">{formatPrice(listing.price)}</p>
          <ListingState listing={listing} />
        </div>
        <ListingActions listing={listing} />
      </li>
    </Panel>
  )
}

function ListingState({ listing }: { listing: OwnListing }) {
  const { status, sold_at, sale_confirmation_status, is_suspicious, rejection_reason } = listing
  const isDisputed = status === 'sold' && sale_confirmation_status === 'rejected'
  return (
    <>
      <div className="mt-1 flex flex-wrap items-center gap-1.5">
        {isDisputed ? <SaleStatusBadge status={sale_confirmation_status} /> : <StatusBadge status={status} />}
        {is_suspicious && <Badge tone="bad">⚠ Flagged</Badge>}
        {status === 'sold' && sold_at && !isDisputed && (
          <span className="text-ink-faint text-xs">{describeSaleAge(sold_at, Date.now())}</span>
        )}
      </div>
      {status === 'rejected' && rejection_reason && (
        <p className="mt-1 text-bad text-sm">Rejected: {rejection_reason}</p>
      )}
    </>
  )
}

function ListingActions({ listing }: { listing: OwnListing }) {
  const release = useListingAction(releaseListing, 'Marked as available')
  const remove = useListingAction(deleteListing, 'Deleted')
  const isLive = listing.status === 'approved' || listing.status === 'reserved'
  return (
    <div className="mt-2.5 -mb-2.5 flex w-full justify-end gap-1 border-line/60 border-t pt-1">
      <IconButton label="Edit listing" asChild>
        <Link to="/listing/$id/edit" params={{ id: listing.id }}>
          <PencilIcon />
        </Link>
      </IconButton>
      {isLive && (
        <Reserve listing={listing}>
          <IconButton label={listing.status === 'reserved' ? 'Edit reservation' : 'Mark as reserved'}>
            <ClockIcon />
          </IconButton>
        </Reserve>
      )}
      {listing.status === 'reserved' && (
        <IconButton
          label="Release reservation"
          busy={release.isPending}
          onClick={() => release.mutate(listing.id)}
        >
          <LockOpenIcon />
        </IconButton>
      )}
      {isLive && (
        <MarkSold listing={listing}>
          <IconButton label="Mark as sold">
            <CircleCheckIcon />
          </IconButton>
        </MarkSold>
      )}
      <IconButton
        label="Delete listing"
        busy={remove.isPending}
        onClick={() => window.confirm('Delete this listing?') && remove.mutate(listing.id)}
      >
        <Trash2Icon />
      </IconButton>
    </div>
  )
}

function useListingAction(action: (id: string) => Promise<void>, doneText: string) {
  const refresh = useRefreshListings()
  return useMutation({
    mutationFn: action,
    onSuccess: () => toast.success(doneText),
    onSettled: refresh,
  })
}
