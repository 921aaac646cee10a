import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { ChoiceFilter } from '@/components/catalogue/price-pages/ChoiceFilter'
import { ListingGrid } from '@/components/listings/ListingGrid'
import { QueryError } from '@/components/ui/query-error'
import { SearchInput } from '@/components/ui/search-input'
import { CATEGORIES, GAMES } from '@/data/marketplace'
import { pluralize } from '@/lib/base/pluralize'
import { useUrlTextBox } from '@/lib/catalogue/card-database/use-url-search'
import { soldArchiveQuery } from '@/lib/discovery/market/market-queries'

const route = getRouteApi('/sold')

export function SoldPage() {
  const { box } = useUrlTextBox('q', { replace: false })
  const { data: listings, isPending, isLoadingError, refetch } = useQuery(soldArchiveQuery(route.useSearch()))
  const found = listings && pluralize(listings.length, 'sold listing')
  return (
    <div className="grid grid-cols-1 gap-4">
      <header>
        <h1>Sold Archive</h1>
        <p className="mt-1 text-ink-soft">
          Verified Holvane sales. Final prices are shown when sellers allow it.{' '}
          <Link to="/price-history" className="link whitespace-nowrap">
            Search Price History →
          </Link>
        </p>
      </header>
      <search className="grid grid-cols-2 gap-2.5">
        <SearchInput
          {...box}
          aria-label="Search sold listings"
          placeholder="Search sold cards or products…"
          className="col-span-full"
        />
        <ChoiceFilter name="game" label="Game" any="Any game" choices={GAMES} />
        <ChoiceFilter name="category" label="Category" any="Any category" choices={CATEGORIES} />
      </search>
      <p role="status" className="text-ink-soft text-sm">
        {isLoadingError ? "Couldn't load sold listings." : (found ?? 'Loading sold listings…')}
      </p>
      {isLoadingError ? (
        <QueryError onRetry={refetch} />
      ) : (
        <ListingGrid items={listings ?? []} loading={isPending} skeletonCount={8} />
      )}
      <Link to="/browse" className="link justify-self-center text-sm">
        ← Back to active listings
      </Link>
    </div>
  )
}
