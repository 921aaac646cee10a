import { FlagIcon, HeartIcon, ListPlusIcon, Share2Icon } from 'lucide-react'
import { lazy, Suspense, useState } from 'react'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { cn } from '@/lib/base/cn'
import { toast } from '@/lib/base/toast'
import { useListingMark } from '@/lib/listings/page/listing-marks'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'
import { shareListing } from '@/lib/listings/page/share-listing'
import { BumpButton } from './BumpButton'

const ReportDialog = lazy(() => import('./ReportDialog').then((module) => ({ default: module.ReportDialog })))

export function ListingActions({ listing, isSeller }: { listing: ListingRecord; isSeller: boolean }) {
  const { id, status, allow_backup_inquiries, bumped_at } = listing
  const isClosed = status === 'reserved' && !allow_backup_inquiries
  return (
    <div className="flex flex-wrap gap-2.5">
      {isSeller && status === 'approved' && (
        <BumpButton listingId={id} bumpedAt={bumped_at} className="flex-1" />
      )}
      {!isSeller && isClosed && <QueueButton listingId={id} />}
      <div className="flex gap-2.5">
        <SaveButton listingId={id} />
        <ShareButton listing={listing} />
        {!isSeller && <ReportButton listingId={id} />}
      </div>
    </div>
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
  return (
    <Button variant={isOn ? 'plain' : 'main'} aria-pressed={isOn} onClick={toggle} className="flex-1">
      <ListPlusIcon aria-hidden />
      {isOn ? 'On backup list' : 'Join queue'}
    </Button>
  )
}

function ShareButton({ listing }: { listing: ListingRecord }) {
  async function share() {
    try {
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
  const [isOpen, setIsOpen] = useState(false)
  // Stays once it was opened, and with it what was typed.
  const [wasOpened, setWasOpened] = useState(false)
  return (
    <>
      <IconButton
        label="Report listing"
        variant="plain"
        className="size-12"
        onClick={() => {
          setWasOpened(true)
          setIsOpen(true)
        }}
      >
        <FlagIcon />
      </IconButton>
      {wasOpened && (
        <Suspense>
          <ReportDialog listingId={listingId} isOpen={isOpen} onOpenChange={setIsOpen} />
        </Suspense>
      )}
    </>
  )
}
