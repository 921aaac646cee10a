import { useQuery } from '@tanstack/react-query'
import { LayersIcon } from 'lucide-react'
import { AuctionCard } from '@/components/community/auctions/AuctionCard'
import { Skeleton } from '@/components/ui/skeleton'
import { type Relation, relatedAuctionsQuery } from '@/lib/discovery/related/related-queries'
import { StripShell, StripTile } from './StripShell'

export function RelatedAuctionsStrip(relation: Relation) {
  const { data: auctions = [], isLoading } = useQuery(relatedAuctionsQuery(relation))
  return (
    <StripShell
      title="Related auctions"
      icon={LayersIcon}
      href={{ to: '/auctions', search: { game: relation.game ?? undefined } }}
      loading={isLoading}
      empty={auctions.length === 0}
      skeleton={<Skeleton className="h-38 w-82 rounded-md" />}
    >
      {auctions.map((auction) => (
        <StripTile key={auction.id} className="w-82 max-w-[86vw]">
          <AuctionCard a={auction} />
        </StripTile>
      ))}
    </StripShell>
  )
}
