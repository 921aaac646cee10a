import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { useState } from 'react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { EmptyState } from '@/components/ui/empty-state'
import { GrowingList } from '@/components/ui/growing-list'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { type OwnListing, ownListingsQuery } from '@/lib/listings/own-listing-queries'
import { OwnListingRow } from './OwnListingRow'

const FILTERS = [
  { label: 'All', isShown: () => true, emptyText: '' },
  {
    label: 'Active',
    isShown: ({ status }: OwnListing) => status !== 'sold',
    emptyText: 'Nothing here.',
  },
  {
    label: 'Recently Sold',
    isShown: ({ status }: OwnListing) => status === 'sold',
    emptyText: 'No sold listings yet.',
  },
]

/** The signed-in seller's listings in every status, each with the actions that the seller can take. */
export function OwnListings({ userId }: { userId: string }) {
  const { data: listings, isLoadingError, refetch } = useQuery(ownListingsQuery(userId))
  const [filter, setFilter] = useState(FILTERS[0]!)

  if (isLoadingError) return <QueryError onRetry={refetch} />
  if (!listings) return <ListPlaceholder />
  if (listings.length === 0) {
    return (
      <EmptyState
        title="No listings yet."
        action={
          <Link to="/sell" className="link">
            Create one
          </Link>
        }
      />
    )
  }

  const shown = listings.filter(filter.isShown)
  // The latest sale comes first, not the sold item that was listed last.
  if (filter.label === 'Recently Sold') shown.sort((a, b) => (b.sold_at ?? '').localeCompare(a.sold_at ?? ''))
  return (
    <>
      <ChipRow aria-label="Show">
        {FILTERS.map((choice) => (
          <Chip key={choice.label} selected={choice === filter} onClick={() => setFilter(choice)}>
            {choice.label} · {listings.filter(choice.isShown).length}
          </Chip>
        ))}
      </ChipRow>
      {shown.length === 0 ? (
        <p className="py-6 text-center text-ink-soft">{filter.emptyText}</p>
      ) : (
        <GrowingList name="listings" items={shown}>
          {(rows) => (
            <ul className="mt-2 grid grid-cols-1 gap-2.5">
              {rows.map((listing) => (
                <OwnListingRow key={listing.id} listing={listing} />
              ))}
            </ul>
          )}
        </GrowingList>
      )}
    </>
  )
}

function ListPlaceholder() {
  return (
    <div className="grid gap-2.5">
      <Skeleton className="h-8.5 w-2/3 rounded-full" />
      <Skeleton className="h-26 rounded-md" />
      <Skeleton className="h-26 rounded-md" />
    </div>
  )
}
