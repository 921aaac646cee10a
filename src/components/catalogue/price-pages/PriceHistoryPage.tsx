/*
 * Searches past verified sales, with the filters kept in the URL rather than in component state.
 * The boxes and selects write their own parameter, the page reads the route's search, and the
 * query runs on that. No search button or shared state is needed, and a search can be bookmarked.
 * The list then goes through loading, failure, no match and rows, with a status line above it that
 * words the same states.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { HistoryIcon, ShieldCheckIcon } from 'lucide-react'
import { joinFacts } from '@/components/catalogue/card-database/facts'
import { HubHint } from '@/components/catalogue/card-database/HubList'
import { PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { Badge } from '@/components/ui/badge'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { SearchInput } from '@/components/ui/search-input'
import { Skeleton } from '@/components/ui/skeleton'
import { CATEGORIES, GAMES, LANGUAGES } from '@/data/marketplace'
import { formatDate } from '@/lib/base/format-date'
import { formatPrice } from '@/lib/base/format-price'
import { pluralize } from '@/lib/base/pluralize'
import { useUrlTextBox } from '@/lib/catalogue/card-database/use-url-search'
import {
  priceHistoryQuery,
  type SalesFilters,
  type VerifiedSale,
} from '@/lib/catalogue/price-pages/price-queries'
import { linkToMarket } from '@/lib/discovery/market/market-link'
import { LANGUAGE_CHOICES, labelOf } from '@/lib/listings/labels'
import { ChoiceFilter } from './ChoiceFilter'

/**
 * Gives typed access to the route by its path, without importing the route's module, which would
 * itself import this page. The path must match the route's own.
 */
const route = getRouteApi('/price-history')

/** Every search adds a history entry, so that Back returns to the previous one. */
const AS_NEW_ENTRY = { replace: false }

export function PriceHistoryPage() {
  const { box } = useUrlTextBox('q', AS_NEW_ENTRY)
  return (
    <div className="grid grid-cols-1 gap-4">
      <header>
        <h1 className="flex items-center gap-2.5">
          <HistoryIcon aria-hidden className="size-6 text-gold" />
          Price History
        </h1>
        <p className="mt-1 text-ink-soft">
          Search past <span className="font-semibold text-good">verified</span> Holvane transactions.
        </p>
      </header>
      <search className="grid grid-cols-2 gap-2.5 max-[22rem]:grid-cols-1 sm:grid-cols-3">
        <SearchInput
          {...box}
          aria-label="Name"
          placeholder="Card or product name…"
          className="col-span-full"
        />
        <ChoiceFilter name="game" label="Game" any="Any game" choices={GAMES} />
        <ChoiceFilter name="category" label="Category" any="Any category" choices={CATEGORIES} />
        <ChoiceFilter name="lang" label="Language" any="Any language" choices={LANGUAGE_CHOICES} />
        <TextFilter name="num" label="Card #" />
        <TextFilter name="set" label="Set name" className="col-span-full sm:col-span-2" />
      </search>
      <Sales filters={route.useSearch()} />
      <PriceNote>
        Based only on verified Holvane transactions. Buyer and seller identities are kept private.
      </PriceNote>
    </div>
  )
}

function TextFilter({
  name,
  label,
  className,
}: {
  /**
   * Limits the name to a filter that the sales query knows, so a misspelt one does not compile.
   * ChoiceFilter accepts any string, so its names have to be matched to the filters by hand.
   */
  name: keyof SalesFilters
  label: string
  className?: string
}) {
  // The box is made for SearchInput, which takes onValueChange and deals in plain text. Input
  // reports a DOM event instead, so that handler is taken out here and called with the event's
  // value. The other props pass through unchanged.
  const { onValueChange, ...box } = useUrlTextBox(name, AS_NEW_ENTRY).box
  return (
    <Input
      {...box}
      aria-label={label}
      placeholder={label}
      autoComplete="off"
      onChange={(event) => onValueChange(event.target.value)}
      className={className}
    />
  )
}

function Sales({ filters }: { filters: SalesFilters }) {
  // isLoadingError is true when the first load fails, with nothing to show yet. If a later refetch
  // fails, the sales already loaded stay on screen.
  const { data: sales, isLoadingError, refetch } = useQuery(priceHistoryQuery(filters))
  // Undefined and empty strings count as not set, so a cleared filter is the same as none.
  const isFiltered = Object.values(filters).some(Boolean)
  // Stays undefined until sales arrive, which is what lets the status line fall back to
  // "Searching…". Without filters, the count is followed by a note that these are the most recent
  // sales, so that it isn't read as the total.
  const found =
    sales && joinFacts(pluralize(sales.length, 'verified sale'), !isFiltered && 'showing the most recent')
  // The status paragraph stays in place while its text changes. A screen reader announces changes
  // inside an existing live region more reliably than a region that appears together with its
  // text.
  return (
    <div className="grid grid-cols-1 gap-2">
      <p role="status" className="text-ink-soft text-sm">
        {isLoadingError ? "Couldn't load verified sales." : (found ?? 'Searching…')}
      </p>
      {isLoadingError ? <QueryError onRetry={refetch} /> : <SalesList sales={sales} />}
    </div>
  )
}

/**
 * Undefined means not loaded yet, and an empty list means loaded without a match. The first test
 * has to come before the length is read.
 */
function SalesList({ sales }: { sales: VerifiedSale[] | undefined }) {
  if (!sales) return <Skeleton className="h-72 rounded-md" />
  if (sales.length === 0) return <HubHint title="No verified sales match your filters yet." />
  return (
    <ul aria-label="Verified sales" className="grid grid-cols-1 gap-2">
      {sales.map((sale) => (
        <SaleRow key={sale.id} sale={sale} />
      ))}
    </ul>
  )
}

/**
 * One sale as a row that is a link as a whole. A source other than "auction" is labelled as a
 * fixed price sale, and a currency other than USD is formatted as pesos.
 */
function SaleRow({ sale }: { sale: VerifiedSale }) {
  const facts = joinFacts(
    labelOf(GAMES, sale.game),
    labelOf(CATEGORIES, sale.category),
    sale.set_name,
    sale.card_number && `#${sale.card_number}`,
    labelOf(LANGUAGES, sale.language),
  )
  // For a sale without a card id, these three fields and the game are what the link is built from,
  // so the set name and card number don't reach it. The game is added for both kinds of sale, as
  // an empty string when it is null.
  const { title, category, language } = sale
  // Sales of auctions have no card id. They are identified by their title instead.
  const product = sale.card_id ? sale : { title, category, language }
  // `relative` makes the row the box that the link's ::after layer fills. Without it, the layer
  // would stretch to some outer element and catch clicks outside this row.
  return (
    <Panel asChild className="relative flex items-center gap-3 hover:bg-raised">
      <li>
        <div className="grid min-w-0 flex-1 grid-cols-1 gap-1">
          <p className="flex flex-wrap items-center gap-x-2 gap-y-1">
            <Badge tone="good" variant="text">
              <ShieldCheckIcon aria-hidden />
              Verified Sold
            </Badge>
            <Badge>{sale.source === 'auction' ? 'Auction Sale' : 'Fixed Price Sale'}</Badge>
          </p>
          <h2 className="line-clamp-2 font-sans text-md">
            {/* The link covers the whole row. */}
            <Link
              {...linkToMarket({ ...product, game: sale.game ?? '' }, title ?? '')}
              className="after:absolute after:inset-0"
            >
              {title}
            </Link>
          </h2>
          <p className="text-ink-faint text-xs">{facts}</p>
        </div>
        <div className="shrink-0 text-end">
          <p className="price">{formatPrice(sale.final_price, sale.currency === 'USD' ? 'USD' : 'PHP')}</p>
          <p className="text-ink-faint text-xs">{formatDate(sale.verified_at)}</p>
        </div>
      </li>
    </Panel>
  )
}
