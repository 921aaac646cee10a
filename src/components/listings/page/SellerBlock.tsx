import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { MapPinIcon } from 'lucide-react'
import { SellerTierBadge } from '@/components/sellers/trust/SellerTierBadge'
import { StarRating } from '@/components/sellers/trust/StarRating'
import { TrustProfileBlock } from '@/components/sellers/trust/TrustProfileBlock'
import { Avatar } from '@/components/ui/avatar'
import { Panel } from '@/components/ui/panel'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'
import { trustStatsQuery } from '@/lib/sellers/trust/trust-queries'

/** The seller, and how trustworthy they are. */
export function SellerBlock({ seller }: { seller: NonNullable<ListingRecord['profiles']> }) {
  const { data: stats } = useQuery(trustStatsQuery(seller.id))
  return (
    <section aria-label="Seller" className="grid grid-cols-1 gap-2">
      <Panel asChild className="flex items-center gap-3 transition-colors duration-150 hover:bg-raised">
        <Link to="/seller/$id" params={{ id: seller.id }}>
          <Avatar name={seller.display_name} />
          <div className="min-w-0 flex-1">
            <p className="flex flex-wrap items-center gap-x-2 gap-y-1">
              <span className="wrap-anywhere font-semibold">{seller.display_name}</span>
              <SellerTierBadge tier={seller.seller_tier} size="xs" />
            </p>
            <p className="flex min-h-5 flex-wrap items-center gap-x-3 gap-y-1 text-ink-faint text-sm">
              <span className="wrap-anywhere">@{seller.username}</span>
              {seller.location && (
                <span className="wrap-anywhere flex items-center gap-1">
                  <MapPinIcon aria-hidden className="size-3.5 shrink-0" />
                  {seller.location}
                </span>
              )}
            </p>
            <p className="flex min-h-5 items-center">
              {stats && <StarRating value={stats.avg_rating} count={stats.reviews_count} size={12} />}
            </p>
          </div>
          <span className="shrink-0 font-semibold text-gold text-sm">View →</span>
        </Link>
      </Panel>
      <TrustProfileBlock userId={seller.id} variant="compact" />
    </section>
  )
}
