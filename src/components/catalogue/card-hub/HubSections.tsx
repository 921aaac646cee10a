import type { UseQueryResult } from '@tanstack/react-query'
import { GavelIcon, type LucideIcon, PackageIcon, TargetIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { EcoEmpty, EcoSection } from '@/components/catalogue/ecosystem/EcoSection'
import { QueryResult } from '@/components/catalogue/ecosystem/QueryResult'
import { AuctionCard } from '@/components/community/auctions/AuctionCard'
import { LFCard } from '@/components/community/lf/LFCard'
import { ListingGrid } from '@/components/listings/ListingGrid'
import { Badge } from '@/components/ui/badge'
import { HOUR } from '@/lib/base/time-units'
import type { Market } from '@/lib/catalogue/card-hub/use-market'
import { useIsLfSaved } from '@/lib/community/lf/lf-saves'

type CountedSectionProps<Row> = {
  icon: LucideIcon
  title: string
  query: UseQueryResult<Row[]>
  emptyText: string
  /** Only shown if there are rows. */
  action?: ReactNode
  children: (rows: Row[]) => ReactNode
}

/** A list under its title, which includes the number of loaded rows. */
export function CountedSection<Row>({
  icon,
  title,
  query,
  emptyText,
  action,
  children,
}: CountedSectionProps<Row>) {
  const count = query.data?.length
  return (
    <EcoSection
      icon={icon}
      title={count === undefined ? title : `${title} (${count})`}
      action={count ? action : null}
    >
      <QueryResult query={query} placeholder="h-27">
        {(rows) => (rows.length === 0 ? <EcoEmpty title={emptyText} /> : children(rows))}
      </QueryResult>
    </EcoSection>
  )
}

type ListingsProps = { query: Market['listings']; emptyText: string; action?: ReactNode }

export function HubListings(props: ListingsProps) {
  return (
    <CountedSection icon={PackageIcon} title="Active Listings" {...props}>
      {(listings) => <ListingGrid items={listings.slice(0, 12)} priorityCount={0} />}
    </CountedSection>
  )
}

const wideTilesClass = 'grid grid-cols-1 gap-3 md:grid-cols-2'

function endsWithinTheHour(endsAt: string): boolean {
  const left = Date.parse(endsAt) - Date.now()
  return left > 0 && left < HOUR
}

export function HubAuctions({ query, hasRibbons }: { query: Market['auctions']; hasRibbons?: boolean }) {
  return (
    <CountedSection
      icon={GavelIcon}
      title="Live Auctions"
      query={query}
      emptyText="No live auctions for this card."
    >
      {(auctions) => (
        <ul className={wideTilesClass}>
          {auctions.slice(0, 6).map((auction) => (
            <li key={auction.id} className="relative">
              <AuctionCard a={auction} />
              {hasRibbons && endsWithinTheHour(auction.ends_at) && (
                <Badge variant="overlay" tone="warn" className="absolute -top-2.5 right-2.5">
                  Ending Soon
                </Badge>
              )}
            </li>
          ))}
        </ul>
      )}
    </CountedSection>
  )
}

export function HubLfPosts({ query, compact }: { query: Market['lfPosts']; compact?: boolean }) {
  const isSaved = useIsLfSaved()
  return (
    <CountedSection
      icon={TargetIcon}
      title="Looking For"
      query={query}
      emptyText="No active LF requests for this card."
    >
      {(posts) => (
        <ul className={wideTilesClass}>
          {posts.slice(0, 6).map((post) => (
            <li key={post.id}>
              <LFCard lf={post} saved={isSaved(post.id)} compact={compact} />
            </li>
          ))}
        </ul>
      )}
    </CountedSection>
  )
}
