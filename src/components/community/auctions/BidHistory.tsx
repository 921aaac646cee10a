import type { UseQueryResult } from '@tanstack/react-query'
import { Badge } from '@/components/ui/badge'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { formatPrice } from '@/lib/base/format-price'
import type { Bid } from '@/lib/community/auctions/auction-queries'
import { handleOf } from '@/lib/community/auctions/auction-state'

export function BidHistory({ query }: { query: UseQueryResult<Bid[]> }) {
  if (query.isPending) return <Placeholders count={2} className="h-9" />
  if (!query.data) return <QueryError compact onRetry={query.refetch} />
  if (query.data.length === 0) return <p className="text-ink-soft">No bids yet. Be the first to bid.</p>
  return (
    <ol className="divide-y divide-line">
      {query.data.map((bid, place) => (
        <li key={bid.id} className="flex h-11 items-center gap-2.5 text-md">
          <Badge tone={place === 0 ? 'gold' : 'neutral'} className="w-11 shrink-0 justify-center">
            {place === 0 ? 'TOP' : `#${place + 1}`}
          </Badge>
          <span className="truncate">@{handleOf(bid.bidder)}</span>
          {bid.is_buy_now && (
            <Badge tone="good" className="shrink-0">
              Buy Out
            </Badge>
          )}
          <span className="price ml-auto">{formatPrice(bid.amount)}</span>
        </li>
      ))}
    </ol>
  )
}
