/*
 * Shows up to three marketplace tiles side by side: a featured item, a top sale and a busy
 * auction. MarketplaceHighlights runs the three queries itself and hands each result to its own
 * tile component, so the tiles hold no loading logic. Nothing but a placeholder appears until all
 * the queries have settled, and then a tile is left out if its query gave no data. Each tile wraps
 * its content in HighlightTile, which receives the link, icon and heading.
 */
import { useQuery } from '@tanstack/react-query'
import {
  AwardIcon,
  ChartColumnIcon,
  CrownIcon,
  EyeIcon,
  FlameIcon,
  GavelIcon,
  SparklesIcon,
  TrophyIcon,
} from 'lucide-react'
import { FeedSection } from '@/components/discovery/related/StripShell'
import { Badge } from '@/components/ui/badge'
import { CountdownTimer } from '@/components/ui/countdown-timer'
import { formatPrice } from '@/lib/base/format-price'
import { thumbUrl } from '@/lib/base/images/image-urls'
import { formatRelativeTime } from '@/lib/base/relative-time'
import type { FeaturedItem } from '@/lib/discovery/home/featured-showcase'
import {
  biggestSaleQuery,
  grailQuery,
  type HottestAuction,
  hottestAuctionQuery,
} from '@/lib/discovery/home/highlight-queries'
import { linkToSale, type PublicSale } from '@/lib/discovery/market/public-sales'
import { HighlightTile, TilePicture } from './HighlightTile'
import { SectionPlaceholder } from './HRow'
import { SECTION_HEIGHTS } from './section-heights'

const titleClass = 'truncate font-semibold text-md'
const lineClass = 'flex flex-wrap items-center gap-x-2.5'
/**
 * Shared by the grail and auction tiles, so that their pictures and fallback icons keep one size.
 * The sale tile passes no picture.
 */
const pictureClass = 'h-22 w-16.5'

export function MarketplaceHighlights() {
  const grail = useQuery(grailQuery())
  const sale = useQuery(biggestSaleQuery())
  const auction = useQuery(hottestAuctionQuery())

  // Waiting for the slowest query keeps tiles from being inserted one after another. The
  // placeholder's height has to follow the grid below: on narrow screens three rows of 27 and two
  // gaps of 2 make h-85, and from md on a single row makes h-32.
  if (grail.isPending || sale.isPending || auction.isPending) {
    return <SectionPlaceholder block={SECTION_HEIGHTS.highlights} />
  }
  // A failed query is no longer pending but has no data, so it only costs its own tile. The
  // section disappears, title included, when all three come back without any.
  if (!grail.data && !sale.data && !auction.data) return null
  return (
    <FeedSection title="Marketplace Highlights" icon={ChartColumnIcon}>
      <div className="grid auto-cols-fr auto-rows-27 gap-2 md:grid-flow-col md:auto-rows-32">
        {grail.data && <GrailTile item={grail.data} />}
        {sale.data && <BiggestSaleTile sale={sale.data} />}
        {auction.data && <HottestAuctionTile auction={auction.data} />}
      </div>
    </FeedSection>
  )
}

function GrailTile({ item }: { item: FeaturedItem }) {
  // The tier outranks grading: an item of tier 'admin' gets the crown even if it has a grading
  // company, and only the others choose between award and sparkles.
  const pickIcon = item.grading_company ? AwardIcon : SparklesIcon
  return (
    <HighlightTile
      link={{ to: '/listing/$id', params: { id: item.id } }}
      icon={item.tier === 'admin' ? CrownIcon : pickIcon}
      heading="Featured Grail"
      picture={
        <TilePicture src={item.image_url} alt={item.title} fallback={CrownIcon} className={pictureClass} />
      }
    >
      <p className={titleClass}>{item.title}</p>
      <p className={lineClass}>
        <span className="price text-lg">{formatPrice(item.price)}</span>
        <Badge tone="gold">{item.badge}</Badge>
      </p>
    </HighlightTile>
  )
}

/**
 * The age of the sale is worked out at render time, so the text only moves on when the tile
 * renders again.
 */
function BiggestSaleTile({ sale }: { sale: PublicSale }) {
  return (
    <HighlightTile link={linkToSale(sale)} icon={TrophyIcon} heading="Biggest Sale Today">
      <p className="price text-xl">{formatPrice(sale.final_price)}</p>
      <p className={titleClass}>{sale.title}</p>
      <p className="text-ink-faint text-xs">Sold {formatRelativeTime(sale.verified_at, Date.now())}</p>
    </HighlightTile>
  )
}

/**
 * The price falls back to the starting bid only while current_bid is null or undefined. A current
 * bid of 0 would be shown as it is, because ?? doesn't skip zero.
 */
function HottestAuctionTile({ auction }: { auction: HottestAuction }) {
  const photo = thumbUrl(auction.thumbnail_url ?? auction.image_url, 200)
  return (
    <HighlightTile
      link={{ to: '/auctions/$id', params: { id: auction.id } }}
      icon={FlameIcon}
      heading="Hottest Auction"
      picture={<TilePicture src={photo} fallback={GavelIcon} className={pictureClass} />}
    >
      <p className={titleClass}>{auction.title}</p>
      <p className="price text-lg">{formatPrice(auction.current_bid ?? auction.starting_bid)}</p>
      <p className={`${lineClass} text-ink-faint text-xs`}>
        <span className="flex items-center gap-1">
          <GavelIcon role="img" aria-label="Bids" className="size-3.5" />
          {auction.bid_count}
        </span>
        <span className="flex items-center gap-1">
          <EyeIcon role="img" aria-label="Watching" className="size-3.5" />
          {auction.watch_count}
        </span>
        <CountdownTimer endsAt={auction.ends_at} />
      </p>
    </HighlightTile>
  )
}
