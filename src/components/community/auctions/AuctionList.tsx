import type { UseQueryResult } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import type { AuctionTile } from '@/lib/community/auctions/auction-state'
import { AuctionCard } from './AuctionCard'

/** A column of tiles. If a poll fails, the old ones stay. */
export function AuctionList({ query, empty }: { query: UseQueryResult<AuctionTile[]>; empty: ReactNode }) {
  if (query.isPending) return <Placeholders count={4} className="h-33" label="Loading auctions…" />
  if (!query.data) return <QueryError onRetry={query.refetch} />
  if (query.data.length === 0) return empty
  return (
    <ul className="grid grid-cols-1 gap-3">
      {query.data.map((auction, place) => (
        <li key={auction.id}>
          <AuctionCard a={auction} priority={place < 4} />
        </li>
      ))}
    </ul>
  )
}
