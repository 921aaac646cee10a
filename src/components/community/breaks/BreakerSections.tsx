/*
 * The blocks below the header of a breaker's profile: the live banner, listings, auctions, reviews
 * and recent breaks. Each gets its rows as props and does no loading of its own. The four list
 * blocks share one titled frame and vanish when their list is empty, so the profile has no
 * headings over nothing.
 */
import { ClockIcon, GavelIcon, type LucideIcon, PackageIcon, RadioIcon, StarIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { AuctionCard } from '@/components/community/auctions/AuctionCard'
import { ListingGrid } from '@/components/listings/ListingGrid'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import type { Tables } from '@/lib/backend/database-types'
import { dateFormat } from '@/lib/base/format-date'
import type { AuctionTile } from '@/lib/community/auctions/auction-state'
import type { Break } from '@/lib/community/breaks/break-state'
import { spellOut } from '@/lib/community/breaks/break-terms'
import type { ListingCardData } from '@/lib/listings/listing-card-data'
import { BreakThumbnail, LiveDot, WatchLink } from './BreakMarks'

/** "09:05 PM" */
const formatEnd = dateFormat({ hour: '2-digit', minute: '2-digit' })

/**
 * Trusts the caller that the stream is running; no check is made here. The end is given as a time
 * of day without a date.
 */
export function LiveBanner({ stream }: { stream: Break }) {
  return (
    <Panel className="flex items-center gap-3 inset-ring-bad/55">
      <div className="min-w-0 flex-1">
        <p className="flex items-center gap-2 font-semibold text-bad text-sm">
          <LiveDot className="size-2" />
          Live Now
        </p>
        <p className="font-semibold">{stream.title}</p>
        <p className="flex items-center gap-1 text-ink-soft text-xs">
          <ClockIcon aria-hidden className="size-3.5" />
          Ends {formatEnd(stream.ends_at)}
        </p>
      </div>
      <WatchLink stream={stream}>Watch</WatchLink>
    </Panel>
  )
}

/**
 * Shared heading and spacing for the list blocks. The icon prop is renamed to Icon because JSX
 * would read a lowercase name as an HTML tag.
 */
function BreakerSection({
  title,
  icon: Icon,
  children,
}: {
  title: string
  icon: LucideIcon
  children: ReactNode
}) {
  return (
    <Section
      className="mt-3"
      title={
        <span className="flex items-center gap-2 text-ink-soft text-sm uppercase tracking-wider">
          <Icon aria-hidden className="size-4 text-gold" />
          {title}
        </span>
      }
    >
      <div className="grid grid-cols-1 gap-2.5">{children}</div>
    </Section>
  )
}

/**
 * The profile passes an empty list while the listings load or when they fail, so this block stays
 * away in those cases too and appears once there are rows.
 */
export function BreakerListings({ listings }: { listings: readonly ListingCardData[] }) {
  if (listings.length === 0) return null
  return (
    <BreakerSection title="Listings" icon={PackageIcon}>
      <ListingGrid items={listings} priorityCount={0} />
    </BreakerSection>
  )
}

/**
 * Draws the auctions it is given without checking their state, so the "Live Auctions" heading
 * holds only if the caller leaves out finished ones.
 */
export function BreakerAuctions({ auctions }: { auctions: readonly AuctionTile[] }) {
  if (auctions.length === 0) return null
  return (
    <BreakerSection title="Live Auctions" icon={GavelIcon}>
      {auctions.map((auction) => (
        <AuctionCard key={auction.id} a={auction} />
      ))}
    </BreakerSection>
  )
}

export function BreakerReviews({
  ratings,
}: {
  /**
   * Just the three columns drawn here, so a query needs to select no more than these. The header
   * averages stars from the same list.
   */
  ratings: readonly Pick<Tables<'ratings'>, 'id' | 'stars' | 'comment'>[]
}) {
  if (ratings.length === 0) return null
  // The stars are cut from a fixed list of five: a rating of 3 gives slice(0, 3), so three stars,
  // and no grey ones are drawn for the rest. role="img" with the label makes a screen reader
  // announce the row as one rating instead of separate icons. The comment line is dropped when
  // there is no text.
  return (
    <BreakerSection title="Reviews" icon={StarIcon}>
      {ratings.map(({ id, stars, comment }) => (
        <Panel key={id}>
          <p role="img" aria-label={`${stars} of 5 stars`} className="flex gap-0.5">
            {[1, 2, 3, 4, 5].slice(0, stars ?? 0).map((star) => (
              <StarIcon key={star} aria-hidden className="size-4 fill-gold text-gold" />
            ))}
          </p>
          {comment && <p className="mt-1.5 text-ink-soft text-md">{comment}</p>}
        </Panel>
      ))}
    </BreakerSection>
  )
}

/**
 * Shows at most the first eight in the order received, so 12 breaks give eight rows. Nothing is
 * sorted here, so the query has to put the newest first.
 */
export function RecentBreaks({ breaks }: { breaks: readonly Break[] }) {
  if (breaks.length === 0) return null
  // A break that is still running is not taken out, so it can appear both here and in the live
  // banner, with its status spelled out.
  return (
    <BreakerSection title="Recent Breaks" icon={RadioIcon}>
      {breaks.slice(0, 8).map((stream) => (
        <Panel key={stream.id} className="flex items-center gap-3 p-2.5">
          <BreakThumbnail stream={stream} className="size-12" />
          <div className="min-w-0">
            <p className="truncate font-semibold text-md">{stream.title}</p>
            <p className="text-ink-faint text-xs">
              {spellOut(stream.platform)} · {spellOut(stream.status)}
            </p>
          </div>
        </Panel>
      ))}
    </BreakerSection>
  )
}
