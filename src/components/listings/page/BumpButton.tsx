/*
 * Sends a bump for one listing, then keeps the button disabled and counting down until a day has
 * passed since `bumpedAt`.
 */
import { useMutation } from '@tanstack/react-query'
import { ArrowUpIcon, ClockIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { formatClock, useCountdown } from '@/lib/base/countdown'
import { DAY } from '@/lib/base/time-units'
import { toast } from '@/lib/base/toast'
import { bumpListing } from '@/lib/listings/own-listing-queries'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'

type BumpButtonProps = { listingId: string; bumpedAt: string | null; className?: string }

export function BumpButton({ listingId, bumpedAt, className }: BumpButtonProps) {
  const refresh = useRefreshListings()
  const bump = useMutation({
    mutationFn: () => bumpListing(listingId),
    onSuccess: () => {
      toast.success('Listing bumped to the top')
      // The mutation waits for a promise returned here, so the button stays busy until the refresh
      // settles.
      return refresh()
    },
  })
  // A listing bumped on Monday at 09:00 counts down to Tuesday at 09:00. A null `bumpedAt` passes
  // straight through, so there is no date to parse.
  const left = useCountdown(bumpedAt && new Date(Date.parse(bumpedAt) + DAY).toISOString())
  const isCooling = left !== null && left > 0
  return (
    <Button
      className={className}
      busy={bump.isPending}
      disabled={isCooling}
      title={isCooling ? 'Bump available again in 24h' : 'Move this listing to the top'}
      onClick={() => bump.mutate()}
    >
      {isCooling ? <ClockIcon aria-hidden /> : <ArrowUpIcon aria-hidden />}
      <span className="tabular-nums">{isCooling ? `Bump in ${formatClock(left)}` : 'Bump listing'}</span>
    </Button>
  )
}
