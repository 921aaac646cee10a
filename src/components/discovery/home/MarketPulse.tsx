/*
 * Shows a live summary of the market: tiles with counts and top categories, then rows for single
 * listings and auctions. Two queries supply the data, and a realtime subscription runs beside
 * them. Two plain functions turn the results into lists of what is worth showing, leaving out what
 * is empty, and two small components render the entries.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import {
  ActivityIcon,
  FlameIcon,
  GavelIcon,
  HandIcon,
  type LucideIcon,
  PackageIcon,
  ShieldCheckIcon,
  SparklesIcon,
  TargetIcon,
} from 'lucide-react'
import { FeedRows, feedRowClass, LiveDot, QuietMarket } from '@/components/discovery/activity/FeedRows'
import { FeedSection, type RowLink } from '@/components/discovery/related/StripShell'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { GAMES, LF_CATEGORIES } from '@/data/marketplace'
import { formatDateTime } from '@/lib/base/format-date'
import { formatPrice } from '@/lib/base/format-price'
import { transformedImageUrl } from '@/lib/base/images/image-urls'
import { changesBesideViews, useLiveMarket } from '@/lib/discovery/activity/use-live-market'
import { marketPulseQuery, mostViewedQuery, type PulseSnapshot } from '@/lib/discovery/home/pulse-queries'
import { labelOf } from '@/lib/listings/labels'
import type { ListingCardData } from '@/lib/listings/listing-card-data'
import { TilePicture } from './HighlightTile'
import { SectionPlaceholder } from './HRow'
import { SECTION_HEIGHTS } from './section-heights'

export function MarketPulse() {
  const { data: pulse, isPending } = useQuery(marketPulseQuery())
  const mostViewed = useQuery(mostViewedQuery())
  // Called before the early returns, because a hook has to run on every render, including those
  // that show only the placeholder.
  useLiveMarket('market-pulse-realtime', 'market-pulse', changesBesideViews('lf_posts'))

  // Waits for both queries, so that the most viewed row doesn't push the others down when it
  // arrives late.
  if (isPending || mostViewed.isPending) return <SectionPlaceholder block={SECTION_HEIGHTS.pulse} />
  // Without the snapshot there is nothing to build from, so the section is hidden. A failure of
  // the most viewed query costs only its own row, since `listSpotlights` accepts a missing
  // listing.
  if (!pulse) return null
  const counters = listCounters(pulse)
  const spotlights = listSpotlights(pulse, mostViewed.data)
  const live = (
    <span className="flex items-center gap-1.5">
      <LiveDot /> Live
    </span>
  )
  return (
    <FeedSection title="Market Pulse" icon={ActivityIcon} aside={live}>
      {counters.length + spotlights.length === 0 && <QuietMarket />}
      <div className="grid grid-cols-2 gap-2 sm:grid-cols-3">
        {counters.map((counter) => (
          <CounterTile key={counter.label} {...counter} />
        ))}
      </div>
      <FeedRows className="mt-2 empty:hidden">
        {spotlights.map((spotlight) => (
          <SpotlightRow key={spotlight.badge} {...spotlight} />
        ))}
      </FeedRows>
    </FeedSection>
  )
}

/**
 * Extends the link type, so that whatever CounterTile doesn't take out for display is exactly what
 * its link needs.
 */
type Counter = RowLink & { value: number | string | null; label: string; badge: string; icon: LucideIcon }

/**
 * Builds all six candidates, then drops those with a falsy value: a count of 0, or a top game or
 * category without a label. With 12 new listings and 0 active auctions, "New today" is shown and
 * "Active auctions" is not.
 */
function listCounters(pulse: PulseSnapshot): Counter[] {
  // The label is for display only; the link's `search` uses the raw value, which is what the
  // target page filters by.
  const game = labelOf(GAMES, pulse.topGame?.value)
  const category = labelOf(LF_CATEGORIES, pulse.topLFCategory?.value)
  // The labels also serve as React keys, so they have to differ. The badges can't do that here,
  // because 'Hot LF' appears twice.
  return [
    { value: pulse.newToday, label: 'New today', badge: 'Fresh', icon: SparklesIcon, to: '/browse' },
    { value: pulse.activeLF, label: 'Active LF', badge: 'Hot LF', icon: HandIcon, to: '/lf' },
    {
      value: pulse.soldRecent,
      label: 'Sold this week',
      badge: 'Recently Sold',
      icon: ShieldCheckIcon,
      to: '/sold',
    },
    {
      value: game,
      label: 'Top game',
      badge: 'Trending',
      icon: FlameIcon,
      to: '/browse',
      search: { game: pulse.topGame?.value ?? undefined },
    },
    {
      value: category,
      label: 'Top LF category',
      badge: 'Hot LF',
      icon: TargetIcon,
      to: '/lf',
      search: { category: pulse.topLFCategory?.value ?? undefined },
    },
    {
      value: pulse.activeAuctions,
      label: 'Active auctions',
      badge: 'Live',
      icon: GavelIcon,
      to: '/auctions',
    },
  ].filter(({ value }) => value)
}

function CounterTile({ value, label, badge, icon: Icon, ...link }: Counter) {
  return (
    <Panel
      asChild
      className="grid h-20 grid-cols-1 content-center px-3 py-0 transition-colors duration-150 hover:bg-raised"
    >
      <Link {...link}>
        <span className="flex items-center justify-between gap-2">
          <Icon aria-hidden className="size-4 shrink-0 text-gold" />
          <Badge>{badge}</Badge>
        </span>
        <span className="price truncate text-lg">{value}</span>
        <span className="text-ink-faint text-xs">{label}</span>
      </Link>
    </Panel>
  )
}

/**
 * One shape for listings and auctions, so that a single row component can render both. `badge` is
 * also the React key.
 */
type Spotlight = {
  badge: string
  item: { id: string; title: string }
  /**
   * Both routes take an `$id`, which the row fills from `item`. The route also decides which icon
   * replaces a missing photo.
   */
  to: '/listing/$id' | '/auctions/$id'
  photo?: string | null
  details: string
}

/**
 * Returns up to three rows in a fixed order. The same auction may be both the hottest and the next
 * to end; it then appears twice, which works because the rows are keyed by badge and not by id.
 */
function listSpotlights(
  { hotAuction, endingSoonAuction: ending }: PulseSnapshot,
  listing?: ListingCardData | null,
) {
  const spotlights: Spotlight[] = []
  if (listing) {
    spotlights.push({
      badge: 'Most Viewed',
      item: listing,
      to: '/listing/$id',
      photo: listing.image_url ?? listing.thumbnail_url,
      details: `${formatPrice(listing.price)} · ${listing.view_count ?? 0} views`,
    })
  }
  if (hotAuction) {
    // An auction without a current bid shows its starting bid: with a null `current_bid` and a
    // `starting_bid` of 500, the row gives the price for 500. A current bid of 0 would be kept, as
    // `??` skips only null and undefined.
    spotlights.push({
      badge: 'Hottest Auction',
      item: hotAuction,
      to: '/auctions/$id',
      photo: hotAuction.thumbnail_url ?? hotAuction.image_url,
      details: `${formatPrice(hotAuction.current_bid ?? hotAuction.starting_bid)} · ${hotAuction.bid_count} bids`,
    })
  }
  if (ending) {
    // Sets no `photo`, so this row relies on the fallback icon.
    spotlights.push({
      badge: 'Ending Soon',
      item: ending,
      to: '/auctions/$id',
      details: `${formatPrice(ending.current_bid ?? ending.starting_bid)} · ends ${formatDateTime(ending.ends_at)}`,
    })
  }
  return spotlights
}

function SpotlightRow({ badge, item, to, photo, details }: Spotlight) {
  // The fixed height keeps rows equal whether they show a photo or an icon, and long titles and
  // details are cut off instead of wrapping.
  return (
    <li className="h-18">
      <Link to={to} params={{ id: item.id }} className={`${feedRowClass} h-full`}>
        <TilePicture
          src={transformedImageUrl(photo, { width: 96, quality: 76 })}
          fallback={to === '/listing/$id' ? PackageIcon : GavelIcon}
          className="size-12"
        />
        <span className="grid min-w-0 flex-1 grid-cols-1">
          <span className="font-semibold text-2xs text-gold-light">{badge}</span>
          <span className="truncate font-semibold text-md">{item.title}</span>
          <span className="truncate text-ink-faint text-xs">{details}</span>
        </span>
      </Link>
    </li>
  )
}
