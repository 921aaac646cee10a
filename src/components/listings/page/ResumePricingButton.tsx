import { useMutation } from '@tanstack/react-query'
import { Button } from '@/components/ui/button'
import { formatPrice } from '@/lib/base/format-price'
import { toast } from '@/lib/base/toast'
import { computeMarketLinkedPrice } from '@/lib/listings/market-linked-pricing'
import { resumeAutoPricing } from '@/lib/listings/own-listing-queries'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'

type ResumePricingButtonProps = { listing: ListingRecord; floor: number | null; ceiling: number | null }

/** Lets the seller resume paused price updates. After a large swing, it names the price to accept. */
export function ResumePricingButton({ listing, floor, ceiling }: ResumePricingButtonProps) {
  const refresh = useRefreshListings()
  const resume = useMutation({
    mutationFn: () => resumeAutoPricing(listing.id),
    onSuccess: () => {
      toast.success('Live auto-update resumed')
      return refresh()
    },
  })
  const isSwing = listing.auto_pricing_status === 'price_swing_review'
  if (listing.sold_at || !(isSwing || listing.auto_pricing_status === 'paused_no_reference')) return null

  const price = computeMarketLinkedPrice({
    referencePhp: listing.market_reference_php,
    percentage: listing.market_link_percentage ?? 0,
    minFloor: floor,
    maxCeiling: ceiling,
  })
  return (
    <Button size="sm" className="mt-2.5" busy={resume.isPending} onClick={() => resume.mutate()}>
      {isSwing && price !== null ? `Accept ${formatPrice(price)} and resume` : 'Resume auto-update'}
    </Button>
  )
}
