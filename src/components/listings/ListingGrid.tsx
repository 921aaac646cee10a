import type { ReactNode } from 'react'
import type { ListingCardData } from '@/lib/listings/listing-card-data'
import { ListingCard } from './ListingCard'
import { ListingCardSkeleton } from './ListingCardSkeleton'

type ListingGridProps = {
  items: readonly ListingCardData[]
  loading?: boolean
  skeletonCount?: number
  /** How many pictures load immediately; the others wait until they come near the screen. */
  priorityCount?: number
  /** Advice that is shown if there are no listings. */
  emptyHint?: ReactNode
  /** The page's name in the runtime diagnostics; by default its path. */
  routeName?: string
}

const gridClass = 'grid grid-cols-2 gap-3 md:grid-cols-3 lg:grid-cols-4'

export function ListingGrid({
  items,
  loading = false,
  skeletonCount = 6,
  priorityCount = 4,
  emptyHint,
  routeName,
}: ListingGridProps) {
  if (loading) {
    return (
      <div role="status" aria-label="Loading listings" className={gridClass}>
        {Array.from({ length: skeletonCount }, (_, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: placeholders are all alike
          <ListingCardSkeleton key={place} routeName={routeName} />
        ))}
      </div>
    )
  }
  if (items.length === 0) {
    return (
      <div className="grid justify-items-center gap-2 rounded-lg border border-line border-dashed px-6 py-10 text-center text-ink-soft">
        <p>No listings yet.</p>
        {emptyHint}
      </div>
    )
  }
  return (
    <ul className={gridClass}>
      {items.map((item, place) => (
        <li key={item.id} className="min-w-0">
          <ListingCard l={item} priority={place < priorityCount} />
        </li>
      ))}
    </ul>
  )
}
