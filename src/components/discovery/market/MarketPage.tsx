import { useQuery } from '@tanstack/react-query'
import { getRouteApi } from '@tanstack/react-router'
import { ShieldCheckIcon } from 'lucide-react'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { EcosystemBreadcrumbs } from '@/components/catalogue/ecosystem/EcosystemBreadcrumbs'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { CATEGORIES, GAMES, LANGUAGES } from '@/data/marketplace'
import { marketSalesQuery } from '@/lib/discovery/market/market-queries'
import { labelOf } from '@/lib/listings/labels'
import { MarketCrossLinks } from './MarketCrossLinks'
import { SalesHistory } from './SalesHistory'

const route = getRouteApi('/market/$game/$slug')

export function MarketPage() {
  const { game, slug } = route.useParams()
  const search = route.useSearch()
  const { data: sales, isError, refetch } = useQuery(marketSalesQuery(game, slug, search))
  const name = search.title ?? slug.replaceAll('-', ' ')
  const facts = [
    labelOf(GAMES, game),
    labelOf(CATEGORIES, search.category ?? sales?.[0]?.category),
    labelOf(LANGUAGES, search.lang ?? sales?.find((sale) => sale.language)?.language),
    search.set && `Set: ${search.set}`,
    search.num && `#${search.num}`,
  ]
  const browse = { to: '/browse', search: { game } }

  return (
    <div className="-mt-4 grid grid-cols-1 gap-4">
      <header className="grid grid-cols-1 gap-1.5">
        <EcosystemBreadcrumbs
          items={[
            { label: 'Market', ...browse },
            { label: labelOf(GAMES, game), ...browse },
            { label: name },
          ]}
        />
        <p className="flex items-center gap-1.5 font-semibold text-good text-xs">
          <ShieldCheckIcon aria-hidden className="size-4" />
          Verified Market Prices
        </p>
        <h1 className="wrap-anywhere">{name}</h1>
        <FactBadges facts={facts} />
        <MarketCrossLinks game={game} name={name} search={search} />
      </header>
      {sales ? (
        <SalesHistory sales={sales} />
      ) : isError ? (
        <QueryError onRetry={refetch} />
      ) : (
        <Skeleton className="h-96 rounded-md" />
      )}
      <PriceNote>
        Price data is based only on verified Holvane transactions and may not represent the entire Philippine
        market. Buyer and seller identities are kept private.
      </PriceNote>
    </div>
  )
}
