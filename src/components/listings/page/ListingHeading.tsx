/*
 * Heads the details with the game, category, status badges and title, then the price and the
 * activity figures. The figures come from the listing record, except for the number of saves,
 * which has a query of its own. That number feeds both the text and the trending check, so the
 * badge can change once the query answers.
 */
import { useQuery } from '@tanstack/react-query'
import { FlameIcon, TrendingDownIcon } from 'lucide-react'
import { SaleStatusBadge } from '@/components/deals/sales/SaleStatusBadge'
import { LanguageBadge } from '@/components/listings/LanguageBadge'
import { StatusBadge } from '@/components/listings/StatusBadge'
import { Badge } from '@/components/ui/badge'
import { CATEGORIES, CONDITIONS, GAMES, LANGUAGE_REQUIRED_CATEGORIES } from '@/data/marketplace'
import { formatPrice } from '@/lib/base/format-price'
import { labelOf } from '@/lib/listings/labels'
import { findPriceDrop, isTrending } from '@/lib/listings/page/listing-facts'
import { type ListingRecord, savesCountQuery } from '@/lib/listings/page/listing-page-queries'

/** The listing's title, its price, and how often it was viewed. */
export function ListingHeading({ listing }: { listing: ListingRecord }) {
  const { game, category, status, title } = listing
  return (
    <header>
      <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1">
        <p className="text-ink-faint text-xs">
          {labelOf(GAMES, game)} · {labelOf(CATEGORIES, category)}
        </p>
        <span className="flex flex-wrap gap-1.5">
          <SaleStatusBadge status={listing.sale_confirmation_status} />
          <StatusBadge status={status} />
        </span>
      </div>
      <h1 className="mt-1">{title}</h1>
      <PriceLine listing={listing} />
      <ActivityLine listing={listing} />
    </header>
  )
}

function PriceLine({ listing }: { listing: ListingRecord }) {
  // Null means no drop to show, so the old price and the badge appear together or not at all. A
  // result of 20 reads "Price Dropped −20%".
  const drop = findPriceDrop(listing)
  const hasLanguage = LANGUAGE_REQUIRED_CATEGORIES.includes(listing.category)
  // Screen readers may not announce the strike-through, so the hidden "Before: " tells the old
  // price from the current one.
  return (
    <>
      <p className="mt-2 flex flex-wrap items-baseline gap-x-2.5 gap-y-1">
        <span className="price text-3xl">{formatPrice(listing.price)}</span>
        {drop !== null && (
          <>
            <s className="text-ink-faint tabular-nums">
              <span className="sr-only">Before: </span>
              {formatPrice(listing.previous_price)}
            </s>
            <Badge variant="text" tone="good">
              <TrendingDownIcon aria-hidden />
              Price Dropped −{drop}%
            </Badge>
          </>
        )}
      </p>
      <p className="mt-2 flex flex-wrap items-center gap-2">
        <span className="font-medium text-md">{labelOf(CONDITIONS, listing.condition)}</span>
        {hasLanguage && <LanguageBadge language={listing.language} size="md" variant="subtle" showLabel />}
      </p>
    </>
  )
}

function ActivityLine({ listing }: { listing: ListingRecord }) {
  // Counts as 0 until the query has data, and also if it fails without any, so the line shows "0
  // saves" instead of a gap and `isTrending` gets a number.
  const { data: saves = 0 } = useQuery(savesCountQuery(listing.id))
  // `view_count` must be a number, since null would throw here. Views are grouped, so 12345 reads
  // "12,345"; saves are printed as they come.
  return (
    <p className="mt-2 flex flex-wrap items-center gap-x-2 text-ink-faint text-sm tabular-nums">
      <span>{listing.view_count.toLocaleString('en-PH')} views</span>
      <span aria-hidden>·</span>
      <span>{saves} saves</span>
      {isTrending(listing, saves) && (
        <>
          <span aria-hidden>·</span>
          <Badge variant="text" tone="warn">
            <FlameIcon aria-hidden />
            Trending
          </Badge>
        </>
      )}
    </p>
  )
}
