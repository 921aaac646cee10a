import { Link } from '@tanstack/react-router'
import { PackageIcon, ShieldCheckIcon } from 'lucide-react'
import { RecentSales } from '@/components/catalogue/card-hub/SaleLists'
import { ListingGrid } from '@/components/listings/ListingGrid'
import { Button } from '@/components/ui/button'
import { pluralize } from '@/lib/base/pluralize'
import type { CardEcosystemView } from '@/lib/catalogue/ecosystem/use-card-ecosystem'
import { EcoEmpty, EcoSection } from '../EcoSection'
import { QueryResult } from '../QueryResult'

export function ActiveListings({ listings, card, browse }: CardEcosystemView) {
  return (
    <EcoSection
      anchor="listings"
      icon={PackageIcon}
      title="Active Listings"
      subtitle={listings.data && `${pluralize(listings.data.length, 'listing')} on Holvane`}
      action={
        <Link to="/browse" search={browse}>
          See all
        </Link>
      }
    >
      <QueryResult
        query={listings}
        placeholder={{ content: <ListingGrid items={[]} loading skeletonCount={4} /> }}
      >
        {(rows) =>
          rows.length === 0 ? (
            <EcoEmpty
              title="No active listings yet."
              hint={`Start the market for ${card.displayName} — be the first seller on Holvane.`}
              action={
                <Button variant="ghost" asChild>
                  <Link to="/sell">List this card</Link>
                </Button>
              }
            />
          ) : (
            <ListingGrid items={rows.slice(0, 8)} priorityCount={0} />
          )
        }
      </QueryResult>
    </EcoSection>
  )
}

export function SoldHistory({ sales, card }: CardEcosystemView) {
  return (
    <EcoSection
      anchor="sold"
      icon={ShieldCheckIcon}
      title="Verified Sold History"
      subtitle="Confirmed Holvane transactions"
    >
      <QueryResult query={sales} placeholder="h-32">
        {(rows) =>
          rows.length === 0 ? (
            <EcoEmpty
              title="No verified sales yet."
              hint={`Be the first verified Holvane transaction for ${card.displayName}.`}
            />
          ) : (
            <RecentSales sales={rows.slice(0, 6)} />
          )
        }
      </QueryResult>
    </EcoSection>
  )
}
