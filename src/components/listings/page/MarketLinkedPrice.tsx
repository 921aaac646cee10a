import { Link2Icon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { isPricedByReference } from '@/lib/listings/page/auto-pricing'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'
import { MarketLinkedSellerStatus } from './MarketLinkedSellerStatus'

/** Says that the price follows the market. Sellers also see the limits and the state of the updates. */
export function MarketLinkedPrice({ listing, isSeller }: { listing: ListingRecord; isSeller: boolean }) {
  const { pricing_mode, market_link_status, market_link_percentage: percentage } = listing
  if (pricing_mode !== 'market_linked' || market_link_status !== 'active') return null
  return (
    <div className="grid justify-items-start gap-2.5">
      <Badge tone="gold" className="rounded-md px-2.5 py-1 text-xs">
        <Link2Icon aria-hidden />
        <span>
          Market-linked
          {isPricedByReference(listing) && ` · Priced at ${percentage}% of Holvane Market Reference`}
        </span>
      </Badge>
      {isSeller && <MarketLinkedSellerStatus listing={listing} />}
    </div>
  )
}
