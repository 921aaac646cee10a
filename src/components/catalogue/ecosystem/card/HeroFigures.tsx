import { Link } from '@tanstack/react-router'
import { ActivityIcon, TrendingUpIcon } from 'lucide-react'
import { describeSale } from '@/components/catalogue/card-hub/SaleLists'
import { WatchCardButton } from '@/components/discovery/watches/WatchCardButton'
import { Button } from '@/components/ui/button'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { LANGUAGES } from '@/data/marketplace'
import { formatPrice } from '@/lib/base/format-price'
import { pluralize } from '@/lib/base/pluralize'
import { salesOfOnePrint } from '@/lib/catalogue/card-hub/market-figures'
import { watchedSetOf } from '@/lib/catalogue/cards/slug-card'
import type { LeaderArchetypeStats } from '@/lib/catalogue/ecosystem/leader-stats'
import type { CardEcosystemView } from '@/lib/catalogue/ecosystem/use-card-ecosystem'
import { labelOf } from '@/lib/listings/labels'

const actionsClass = 'mt-2.5 grid grid-cols-2 gap-2 *:px-3'

export function MarketFigures({ card, listings, sales }: CardEcosystemView) {
  const cheapest = listings.data?.[0]
  const newest = salesOfOnePrint(sales.data ?? [])[0]
  const count = listings.data?.length
  const set = watchedSetOf(card, (cheapest ?? newest)?.set_name)
  const isKnown = !card.isNaming && Boolean(cheapest || (listings.data && sales.data))
  const TrendIcon = (count ?? 0) > 4 ? TrendingUpIcon : ActivityIcon
  return (
    <>
      <FigureGrid className="mt-4 grid-cols-[auto_auto_auto] sm:grid-cols-3 [&>div]:min-h-20 [&_dd]:whitespace-normal">
        <FigureTile
          label="Lowest Listing"
          value={cheapest ? formatPrice(cheapest.price) : '—'}
          sub={cheapest && labelOf(LANGUAGES, cheapest.language)}
        />
        <FigureTile
          label="Last Sold"
          value={newest ? formatPrice(newest.final_price) : '—'}
          sub={newest && describeSale(newest)}
        />
        <FigureTile
          label="Active"
          value={count ?? '—'}
          sub={
            <span className="flex items-center gap-1">
              <TrendIcon aria-hidden className="size-3.5" />
              Listings
            </span>
          }
        />
      </FigureGrid>
      <div className={actionsClass}>
        <Button variant="main" asChild>
          <a href="#listings">View Listings</a>
        </Button>
        <Button asChild>
          <a href="#sold">Sold History</a>
        </Button>
        <WatchCardButton
          className="col-span-2"
          card={
            isKnown && {
              set_code: set,
              set_name: set,
              card_number: card.cardNumber ?? null,
              title: card.displayName,
              name: card.displayName,
            }
          }
        />
      </div>
    </>
  )
}

export function ArchetypeFigures({
  view,
  archetype,
}: {
  view: CardEcosystemView
  archetype: LeaderArchetypeStats
}) {
  const { averages, deckCount } = archetype
  const { storedGame: game, code, listings } = view
  return (
    <>
      <p className="mt-4 mb-2 text-ink-soft text-sm">Based on {pluralize(deckCount, 'public deck')}</p>
      <FigureGrid className="sm:grid-cols-5">
        <FigureTile label="Avg Cost" value={averages.cost} className="max-sm:col-span-2" />
        <FigureTile label="Avg 2k Counters" value={averages.counters2k} />
        <FigureTile label="Avg Searchers" value={averages.searchers} />
        <FigureTile label="Avg Removal" value={averages.removal} />
        <FigureTile label="Avg Finishers" value={averages.finishers} />
      </FigureGrid>
      <div className={actionsClass}>
        <Button variant="main" asChild>
          <Link to="/meta" search={{ game, card: code }}>
            Explore Decks
          </Link>
        </Button>
        <Button asChild>
          {/* Without listings, the page has no "#listings" section to jump to. */}
          {listings.data?.length === 0 ? (
            <Link to="/browse" search={{ game }}>
              Marketplace
            </Link>
          ) : (
            <a href="#listings">Marketplace</a>
          )}
        </Button>
      </div>
    </>
  )
}
