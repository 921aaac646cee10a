/*
 * Puts together the home page from sections that mostly load as the user scrolls near them.
 * Sections wrapped here get a placeholder that holds their space, and the rows of listings are
 * described by filters that a shared component turns into queries. The time limits in those
 * filters are computed once for the page. The personal section also depends on the signed-in user.
 */
import {
  AwardIcon,
  CircleArrowUpIcon,
  ClockIcon,
  EyeIcon,
  FlameIcon,
  HistoryIcon,
  SparklesIcon,
  TrendingDownIcon,
} from 'lucide-react'
import { useState } from 'react'
import { WelcomeBanner } from '@/components/accounts/onboarding/WelcomeBanner'
import { DeckBenchmarkingCard } from '@/components/decks/DeckBenchmarkingCard'
import { Skeleton } from '@/components/ui/skeleton'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { HOUR, startOfStep } from '@/lib/base/time-units'
import { useMounted } from '@/lib/base/use-mounted'
import { CategoryTiles } from './CategoryTiles'
import { Hero } from './Hero'
import { SectionPlaceholder } from './HRow'
import { LazySection } from './LazySection'
import { LazyListings } from './ListingsSection'
import {
  GlobalTrendingByGameSection,
  HolvaneInsightsHomeCard,
  HotLFRequests,
  LFDiscoveryStrip,
  LFRecentlyFound,
  LiveActivityFeed,
  MarketPulse,
  MarketplaceHighlights,
  MovingCards,
  PersonalizedSection,
  RecentlyVerifiedSales,
  UpcomingEventsPreview,
} from './lazy-sections'
import { MetricTiles } from './MetricTiles'
import { NewArrivals } from './NewArrivalsTicker'
import { RecentlyViewed } from './RecentlyViewed'
import { SECTION_HEIGHTS } from './section-heights'

/** One long feed. Each section has its own margin, so that an empty one leaves no gap. */
export function HomePage() {
  // The function is passed as an initializer, so it runs once per mount. Later renders keep the
  // same times even after the hour changes, and so the filters and their queries don't change
  // while the page is open.
  const [{ day, week }] = useState(startsOfPeriods)
  // Section names have to be unique, because LazySection remembers heights by name. LazyListings
  // uses its title as that name, so two rows with the same title would overwrite each other's
  // height.
  return (
    <>
      <Hero />
      <MetricTiles />
      <LazySection name="insights" placeholder={blockOf('insights')}>
        <HolvaneInsightsHomeCard />
      </LazySection>
      <LazySection name="highlights" placeholder={blockOf('highlights')}>
        <MarketplaceHighlights />
      </LazySection>
      <DeckBenchmarkingCard className="mt-4" />
      <WelcomeBanner />
      <NewArrivals />
      <LazySection name="activity" placeholder={blockOf('activity')}>
        <LiveActivityFeed limit={5} showViewAll />
      </LazySection>
      <LazyListings
        title="Featured"
        icon={SparklesIcon}
        filter={{ featured: true, limit: 8 }}
        href={{ ...browse, search: { sort: 'featured' } }}
      />
      <LazyListings
        title="Trending Now"
        icon={FlameIcon}
        filter={{ trending: true, limit: 8 }}
        href={browse}
      />
      <ForYou />
      <LazySection name="trending" placeholder={blockOf('trending')}>
        <GlobalTrendingByGameSection />
      </LazySection>
      <LazySection name="cards" placeholder={<Skeleton className="mt-7 h-46 rounded-md sm:h-22" />}>
        <MovingCards />
      </LazySection>
      <LazySection name="pulse" placeholder={blockOf('pulse')}>
        <MarketPulse />
      </LazySection>
      <LazySection name="hotLf" placeholder={blockOf('hotLf')}>
        <HotLFRequests />
      </LazySection>
      <LazySection name="sales" placeholder={blockOf('sales')}>
        <RecentlyVerifiedSales />
      </LazySection>
      <LazySection name="recentLf" placeholder={blockOf('lfStrip')}>
        <LFDiscoveryStrip title="Recent LF" filter="recent" />
      </LazySection>
      <LazySection name="foundLf" placeholder={blockOf('lfStrip')}>
        <LFRecentlyFound />
      </LazySection>
      <CategoryTiles />
      <LazyListings
        title="Most Viewed Today"
        icon={EyeIcon}
        filter={{ viewedSince: day, orderBy: 'view_count', limit: 8 }}
      />
      <LazyListings
        title="Recently Price Dropped"
        icon={TrendingDownIcon}
        filter={{ priceDroppedSince: week, orderBy: 'price_dropped_at', limit: 8 }}
      />
      <LazyListings
        title="Recently Bumped"
        icon={CircleArrowUpIcon}
        filter={{ bumpedSince: day, orderBy: 'bumped_at', limit: 8 }}
      />
      <LazyListings title="Recently Listed" icon={ClockIcon} filter={{ limit: 8 }} href={browse} />
      <LazyListings
        title="Recently Sold"
        icon={HistoryIcon}
        filter={{ status: 'sold', orderBy: 'sold_at', limit: 8 }}
        href={{ to: '/sold' }}
      />
      <LazySection name="events" placeholder={blockOf('events')}>
        <UpcomingEventsPreview />
      </LazySection>
      <RecentlyViewed />
      <LazyListings
        title="Slabs"
        icon={AwardIcon}
        filter={{ category: 'slabs', limit: 8 }}
        href={{ ...browse, search: { category: 'slabs' } }}
      />
    </>
  )
}

/**
 * The base of the links to the browse page; a row that opens a filtered or sorted page spreads it
 * and adds `search`. It can stand below the component because it is read only on render, after the
 * module has run.
 */
const browse = { to: '/browse' }
/**
 * The argument is a key of the height table, not the section's name. The two LF strips share the
 * 'lfStrip' height but are named 'recentLf' and 'foundLf', so each still remembers its own
 * measured height.
 */
const blockOf = (section: keyof typeof SECTION_HEIGHTS) => (
  <SectionPlaceholder block={SECTION_HEIGHTS[section]} />
)

/** The personal section. For visitors, it takes no space, and its code isn't loaded. */
function ForYou() {
  const { user } = useAuth()
  // `useMounted` has to come first in the condition. After `!user ||` it would be skipped for
  // visitors, and the number of hooks would change when someone signs in, which React doesn't
  // allow.
  if (!useMounted() || !user) return null
  return (
    <LazySection name="personal">
      <PersonalizedSection userId={user.id} />
    </LazySection>
  )
}

/**
 * Returns the times 24 hours and 7 days before the last full hour. They stay the same for an hour, so that
 * queries that use them can be cached.
 */
function startsOfPeriods() {
  // At 14:35 this gives 14:00, so `day` is 14:00 on the day before and `week` is 14:00 seven days
  // before. With the exact time, the filters would differ on each visit.
  const hour = startOfStep(Date.now(), HOUR)
  // Subtracts a fixed number of hours and formats the result in UTC, so the user's time zone
  // doesn't affect the limits. The week is 7 * 24 = 168 hours.
  const hoursBefore = (hours: number) => new Date(hour - hours * HOUR).toISOString()
  return { day: hoursBefore(24), week: hoursBefore(7 * 24) }
}
