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
import { HOUR } from '@/lib/base/time-units'
import { CategoryTiles } from './CategoryTiles'
import { Hero } from './Hero'
import { LazyListings } from './ListingsSection'
import { MetricTiles } from './MetricTiles'
import { NewArrivals } from './NewArrivalsTicker'
import { RecentlyViewed } from './RecentlyViewed'

/** One long feed. A section that has nothing to show leaves no gap, so each brings its own distance. */
export function HomePage() {
  const [{ day, week }] = useState(startsOfPeriods)
  return (
    <>
      <Hero />
      <MetricTiles />
      <WelcomeBanner />
      <NewArrivals />
      <LazyListings
        title="Featured"
        icon={SparklesIcon}
        filter={{ featured: true, limit: 8 }}
        href={browse}
      />
      <LazyListings
        title="Trending Now"
        icon={FlameIcon}
        filter={{ trending: true, limit: 8 }}
        href={browse}
      />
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
      />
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

const browse = { to: '/browse' }

/** Counted from the last full hour: whoever comes back within it finds the rows in the cache. */
function startsOfPeriods() {
  const hour = Math.floor(Date.now() / HOUR) * HOUR
  const hoursBefore = (hours: number) => new Date(hour - hours * HOUR).toISOString()
  return { day: hoursBefore(24), week: hoursBefore(7 * 24) }
}
