import type { LucideIcon } from 'lucide-react'
import {
  listingTileClass,
  type RowLink,
  SkeletonTiles,
  StripShell,
  StripTile,
} from '@/components/discovery/related/StripShell'
import { ListingCard } from '@/components/listings/ListingCard'
import { Skeleton } from '@/components/ui/skeleton'
import type { ListingCardData } from '@/lib/listings/listing-card-data'

type HRowProps = {
  title: string
  icon: LucideIcon
  items?: readonly ListingCardData[]
  loading?: boolean
  /** The page that "See all" opens. */
  href?: RowLink
}

/** Listings side by side under a title. Hidden if there are none. */
export function HRow({ items = [], loading = false, ...heading }: HRowProps) {
  return (
    <StripShell {...heading} loading={loading} empty={items.length === 0}>
      {items.map((item) => (
        <StripTile key={item.id} className={listingTileClass}>
          <ListingCard l={item} />
        </StripTile>
      ))}
    </StripShell>
  )
}

/**
 * The placeholder for a section that hasn't loaded: a row of listings, or a block whose height class is
 * `block`.
 */
export function SectionPlaceholder({ block }: { block?: string }) {
  return (
    <div aria-hidden className="pointer-events-none mt-7">
      <div className="mb-2.5 flex h-7 items-center">
        <Skeleton className="h-4.5 w-36" />
      </div>
      {block ? <Skeleton className={`rounded-md ${block}`} /> : <SkeletonTiles />}
    </div>
  )
}
