import { useQuery } from '@tanstack/react-query'
import { MapPinIcon } from 'lucide-react'
import { SellerTierBadge } from '@/components/sellers/trust/SellerTierBadge'
import { StarRating } from '@/components/sellers/trust/StarRating'
import { Avatar } from '@/components/ui/avatar'
import { Panel } from '@/components/ui/panel'
import { type ListingRecord, sellerRatingQuery } from '@/lib/listings/page/listing-page-queries'

/** Who sells it. */
export function SellerBlock({ seller }: { seller: NonNullable<ListingRecord['profiles']> }) {
  const { data: rating } = useQuery(sellerRatingQuery(seller.id))
  return (
    <Panel asChild className="flex items-center gap-3">
      <section aria-label="Seller">
        <Avatar name={seller.display_name} />
        <div className="min-w-0">
          <p className="flex flex-wrap items-center gap-x-2 gap-y-1">
            <span className="wrap-anywhere font-semibold">{seller.display_name}</span>
            <SellerTierBadge tier={seller.seller_tier} size="xs" />
          </p>
          <p className="flex min-h-5 flex-wrap items-center gap-x-3 gap-y-1 text-ink-faint text-sm">
            <span className="wrap-anywhere">@{seller.username}</span>
            {seller.location && (
              <span className="flex items-center gap-1">
                <MapPinIcon aria-hidden className="size-3.5" />
                {seller.location}
              </span>
            )}
          </p>
          <p className="flex min-h-5 items-center">
            {rating && <StarRating value={rating.average} count={rating.count} size={12} />}
          </p>
        </div>
      </section>
    </Panel>
  )
}
