/*
 * Puts together the console's overview: a link to the push debug page, the overall counts and the
 * most viewed listings. The two data sections each run their own query, so either can load, fail
 * or be retried without the other. `Statistics` draws its tiles before the answer is there, while
 * `MostViewed` hands its whole query to `StaffList`.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import {
  BadgeDollarSignIcon,
  BellRingIcon,
  ClockIcon,
  EyeIcon,
  FlagIcon,
  FlameIcon,
  PackageIcon,
  ShieldAlertIcon,
  SparklesIcon,
  UsersIcon,
} from 'lucide-react'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Button } from '@/components/ui/button'
import { FigureGrid } from '@/components/ui/figure-tile'
import { SmartImage } from '@/components/ui/images/SmartImage'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { formatPrice } from '@/lib/base/format-price'
import { findCover } from '@/lib/listings/listing-card-data'
import { adminStatsQuery, mostViewedQuery, type ViewedListing } from '@/lib/staff/console/console-queries'
import { StatCard } from './StatCard'

export function OverviewTab() {
  return (
    <div className="grid grid-cols-1 gap-5">
      <Section title="System / Diagnostics" className="mt-0">
        <Button size="sm" asChild>
          <Link to="/debug/push">
            <BellRingIcon aria-hidden />
            Push Debug
          </Link>
        </Button>
      </Section>
      <Statistics />
      <MostViewed />
    </div>
  )
}

/**
 * Has no waiting state of its own: until the query answers, `stats` is undefined and each
 * `StatCard` shows a dash. `Boolean` turns both undefined and 0 into false, so the pending,
 * flagged and report tiles are coloured from a count of 1 upwards.
 */
function Statistics() {
  const { data: stats, isLoadingError, refetch } = useQuery(adminStatsQuery())
  // Applies only while there are no figures to show. After a failed refetch the earlier ones stay
  // on screen.
  if (isLoadingError) {
    return (
      <QueryError
        compact
        message="Unable to load the statistics."
        onRetry={refetch}
        replacesRouteContent={false}
      />
    )
  }
  return (
    <FigureGrid className="sm:grid-cols-3">
      <StatCard icon={UsersIcon} label="Total Users" value={stats?.users} />
      <StatCard icon={PackageIcon} label="Total Listings" value={stats?.listings} />
      <StatCard icon={ClockIcon} label="Pending" value={stats?.pending} highlight={Boolean(stats?.pending)} />
      <StatCard icon={BadgeDollarSignIcon} label="Sold" value={stats?.sold} />
      <StatCard icon={FlagIcon} label="Flagged" value={stats?.flagged} danger={Boolean(stats?.flagged)} />
      <StatCard
        icon={ShieldAlertIcon}
        label="Open Reports"
        value={stats?.openReports}
        danger={Boolean(stats?.openReports)}
      />
    </FigureGrid>
  )
}

/**
 * The heading says `0 shown` unless the query is in its success state. The row's index becomes its
 * rank, with index 0 as #1, so the ranking is the order in which the query returns the listings.
 */
function MostViewed() {
  const listings = useQuery(mostViewedQuery())
  return (
    <Section
      title="Most Viewed Listings"
      action={`${listings.isSuccess ? listings.data.length : 0} shown`}
      className="mt-0"
    >
      <StaffList
        query={listings}
        keyOf={byId}
        empty="No view data yet."
        emptyIcon={EyeIcon}
        className="gap-2"
      >
        {(listing, index) => <ViewedRow listing={listing} rank={index + 1} />}
      </StaffList>
    </Section>
  )
}

/**
 * A featured or trending listing gets an icon under its view count. When it is neither, the
 * wrapper has no children and `empty:hidden` takes it out of the grid, so no gap is left below the
 * count.
 */
function ViewedRow({ listing, rank }: { listing: ViewedListing; rank: number }) {
  return (
    <Panel asChild className="flex items-center gap-3 p-2.5 transition-colors duration-150 hover:bg-raised">
      <Link to="/listing/$id" params={{ id: listing.id }}>
        <span className="price w-6 shrink-0 text-ink-faint text-sm">#{rank}</span>
        <span className="size-12 shrink-0">
          <SmartImage
            src={findCover(listing.listing_images)?.image_url}
            width={96}
            sizes="48px"
            rounded="rounded-sm"
          />
        </span>
        <span className="min-w-0 flex-1">
          <span className="block truncate font-medium text-md">{listing.title}</span>
          <span className="price text-md">{formatPrice(listing.price)}</span>
        </span>
        <span className="grid shrink-0 justify-items-end gap-1 text-ink-soft text-sm tabular-nums [&_svg]:size-3.5">
          <span className="flex items-center gap-1">
            <EyeIcon aria-label="Views" />
            {listing.view_count}
          </span>
          <span className="flex gap-1 empty:hidden">
            {listing.is_featured && <SparklesIcon aria-label="Featured" className="text-gold" />}
            {listing.is_trending && <FlameIcon aria-label="Trending" className="text-warn" />}
          </span>
        </span>
      </Link>
    </Panel>
  )
}
