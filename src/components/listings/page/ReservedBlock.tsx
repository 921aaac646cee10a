import { useMutation, useQuery } from '@tanstack/react-query'
import { Reserve } from '@/components/deals/ListingDialogs'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { CountdownTimer } from '@/components/ui/countdown-timer'
import { Panel } from '@/components/ui/panel'
import { toast } from '@/lib/base/toast'
import { releaseListing } from '@/lib/listings/own-listing-queries'
import { interestCountQuery, type ListingRecord } from '@/lib/listings/page/listing-page-queries'
import { useIsReservedForMe } from '@/lib/listings/page/use-is-reserved-for-me'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'

/** Shows for whom and how long a listing is reserved, and what others can do in the meantime. */
export function ReservedBlock({ listing, isSeller }: { listing: ListingRecord; isSeller: boolean }) {
  const { reserved_for_username, reserved_until, reserved_note } = listing
  const isHolder = useIsReservedForMe(listing)
  return (
    <Panel asChild className="wrap-anywhere inset-ring-gold/45">
      <section aria-label="Reservation">
        <p className="flex flex-wrap items-center gap-x-2 gap-y-1 text-ink-soft text-sm">
          <Badge tone="gold">Reserved</Badge>
          {reserved_for_username && <span>for @{reserved_for_username}</span>}
          {reserved_until && (
            <span className="flex items-center gap-1.5">
              expires in <CountdownTimer endsAt={reserved_until} />
            </span>
          )}
        </p>
        <p className="mt-2 text-md">
          {isHolder
            ? 'This listing is reserved for you. Message the seller to complete the deal.'
            : adviseOthers(listing)}
        </p>
        {reserved_note && <p className="mt-2 text-ink-soft text-sm italic">Note: {reserved_note}</p>}
        {isSeller && <HoldControls listing={listing} />}
      </section>
    </Panel>
  )
}

const adviseOthers = ({ allow_backup_inquiries }: ListingRecord) =>
  `Reserved for another collector. This listing may no longer be immediately available. ${
    allow_backup_inquiries
      ? 'You can still message the seller as a backup buyer in case the deal falls through.'
      : 'The seller is not taking new messages while this hold is active — you can join the backup queue instead.'
  }`

function HoldControls({ listing }: { listing: ListingRecord }) {
  const refresh = useRefreshListings()
  const { data: waiting = 0 } = useQuery(interestCountQuery(listing.id))
  const release = useMutation({
    mutationFn: () => releaseListing(listing.id),
    onSuccess: () => {
      toast.success('Reservation released')
      return refresh()
    },
  })
  return (
    <div className="mt-3 flex flex-wrap items-center gap-3">
      <Reserve listing={listing}>
        <Button size="sm">Edit reservation</Button>
      </Reserve>
      <Button size="sm" busy={release.isPending} onClick={() => release.mutate()}>
        Release
      </Button>
      {waiting > 0 && (
        <span className="text-ink-soft text-sm">
          {waiting} interested {waiting === 1 ? 'buyer' : 'buyers'} in queue
        </span>
      )}
    </div>
  )
}
