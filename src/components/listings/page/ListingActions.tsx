/*
 * Offers what a person can do with a listing, in two rows. The first depends on the role: the
 * seller can mark it sold or reserve it, while others can write, queue or make an offer; it goes
 * away once the status is "sold". The second holds the bump, save, share and report buttons, of
 * which saving and sharing stay for both roles in every status. Saving and queueing go through the
 * same hook, told apart by the name of the mark.
 */
import {
  CircleCheckIcon,
  ClockIcon,
  FlagIcon,
  HandshakeIcon,
  HeartIcon,
  ListPlusIcon,
  Share2Icon,
} from 'lucide-react'
import { MakeOffer, MarkSold, Reserve } from '@/components/deals/ListingDialogs'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { LazyDialog } from '@/components/ui/lazy-dialog'
import { lazyOverlay } from '@/components/ui/lazy-part'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { cn } from '@/lib/base/cn'
import { toast } from '@/lib/base/toast'
import { useListingMark } from '@/lib/listings/page/listing-marks'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'
import { shareListing } from '@/lib/listings/page/share-listing'
import { useIsReservedForMe } from '@/lib/listings/page/use-is-reserved-for-me'
import { BumpButton } from './BumpButton'
import { MessageLink } from './MessageLink'

/**
 * The import sits in a function, so loading this module doesn't by itself load the dialog.
 */
const ReportDialog = lazyOverlay(() => import('./ReportDialog'), 'ReportDialog')

export function ListingActions({ listing, isSeller }: { listing: ListingRecord; isSeller: boolean }) {
  const { id, status, bumped_at } = listing
  // `empty:hidden` matters when `SellerButtons` returns null: an empty row would otherwise still
  // take up a grid gap. Bumping needs the status "approved", so a reserved listing has no bump
  // button.
  return (
    <div className="grid grid-cols-1 gap-2.5">
      {status !== 'sold' && (
        <div className="flex flex-wrap gap-2.5 *:flex-1 *:whitespace-nowrap *:px-3 empty:hidden">
          {isSeller ? <SellerButtons listing={listing} /> : <BuyerButtons listing={listing} />}
        </div>
      )}
      <div className="flex flex-wrap gap-2.5">
        {isSeller && status === 'approved' && (
          <BumpButton listingId={id} bumpedAt={bumped_at} className="flex-1" />
        )}
        <SaveButton listingId={id} />
        <ShareButton listing={listing} />
        {!isSeller && <ReportButton listingId={id} />}
      </div>
    </div>
  )
}

function SellerButtons({ listing }: { listing: ListingRecord }) {
  // Checks `sold_at`, since the status of a listing that is sold before its approval doesn't change to
  // "sold".
  if (listing.sold_at) return null
  // A reserved listing keeps "Mark as Sold" while "Reserve" is hidden, so the seller can still
  // complete the sale.
  return (
    <>
      <MarkSold listing={listing}>
        <Button variant="main">
          <CircleCheckIcon aria-hidden />
          Mark as Sold
        </Button>
      </MarkSold>
      {/* Hidden, not unmounted: its form may still be open when the page learns of the reservation. */}
      <Reserve listing={listing}>
        <Button hidden={listing.status !== 'approved'}>
          <ClockIcon aria-hidden />
          Reserve
        </Button>
      </Reserve>
    </>
  )
}

function BuyerButtons({ listing }: { listing: ListingRecord }) {
  const isHolder = useIsReservedForMe(listing)
  // A reservation closes the conversation to others unless backup inquiries are allowed; the
  // member it is held for can still write. With the status "reserved", no backup inquiries and
  // another member viewing, this is true and the queue button replaces the message link. "Make
  // Offer" stays in both cases.
  const isClosed = listing.status === 'reserved' && !listing.allow_backup_inquiries && !isHolder
  return (
    <>
      {isClosed ? <QueueButton listingId={listing.id} /> : <MessageLink listing={listing} />}
      <MakeOffer listing={listing}>
        <Button variant="main">
          <HandshakeIcon aria-hidden />
          Make Offer
        </Button>
      </MakeOffer>
    </>
  )
}

function SaveButton({ listingId }: { listingId: string }) {
  const { isOn, toggle } = useListingMark('wishlists', listingId)
  return (
    <IconButton
      label="Save to wishlist"
      variant="plain"
      aria-pressed={isOn}
      onClick={toggle}
      className={cn('size-12', isOn && 'text-gold [&_svg]:fill-current')}
    >
      <HeartIcon />
    </IconButton>
  )
}

function QueueButton({ listingId }: { listingId: string }) {
  const { isOn, toggle } = useListingMark('listing_interest', listingId)
  // Disabled until the profile has loaded, which is needed to tell whether the reservation is the member's
  // own.
  const { loading } = useAuth()
  return (
    <Button variant={isOn ? 'plain' : 'ghost'} aria-pressed={isOn} disabled={loading} onClick={toggle}>
      <ListPlusIcon aria-hidden />
      {isOn ? 'On backup list' : 'Join queue'}
    </Button>
  )
}

function ShareButton({ listing }: { listing: ListingRecord }) {
  async function share() {
    try {
      // Awaited inside the `try`, so that a rejection reaches the error toast. An outcome other
      // than "copied" passes without a message.
      const outcome = await shareListing(listing.id, listing.title)
      if (outcome === 'copied') toast.success('Listing link copied.')
    } catch (error) {
      console.error('shareListing failed', error)
      toast.error("Couldn't copy link. Please try again.")
    }
  }
  return (
    <IconButton label="Share listing" variant="plain" onClick={share} className="size-12">
      <Share2Icon />
    </IconButton>
  )
}

function ReportButton({ listingId }: { listingId: string }) {
  return (
    <LazyDialog
      trigger={
        <IconButton label="Report listing" variant="plain" className="size-12">
          <FlagIcon />
        </IconButton>
      }
    >
      {(state) => <ReportDialog listingId={listingId} {...state} />}
    </LazyDialog>
  )
}
