/*
 * Loads the marketplace analytics with one query and spreads the result over the tab.
 * `AnalyticsTab` deals with waiting and failure first, so the parts below it receive plain data
 * and do no fetching of their own. The same `totals` object feeds the tiles at the top and the two
 * rates at the bottom.
 */
import { useQuery } from '@tanstack/react-query'
import {
  BadgeDollarSignIcon,
  HandshakeIcon,
  HeartIcon,
  MessageCircleIcon,
  PackageIcon,
  UsersIcon,
} from 'lucide-react'
import { ListWaiting } from '@/components/staff/StaffList'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { QueryError } from '@/components/ui/query-error'
import { type AdminAnalytics, analyticsQuery } from '@/lib/staff/console/analytics-queries'
import { MostSaved, TopCategories, TopSearches } from './AnalyticsRankings'
import { Sparkline } from './Sparkline'
import { StatCard } from './StatCard'

export function AnalyticsTab() {
  const { data, isPending, isLoadingError, error, refetch } = useQuery(analyticsQuery())
  // Both early returns must come before `data` is read: once neither applies, a result has been
  // loaded.
  if (isPending) return <ListWaiting text="Loading analytics…" />
  // True only when the first load failed. After a failed refetch the earlier figures are still in
  // `data`, so they stay on screen instead of giving way to the error.
  if (isLoadingError)
    return <QueryError detail={error.message} onRetry={refetch} replacesRouteContent={false} />
  return (
    <div className="grid grid-cols-1 gap-4">
      <Totals totals={data.totals} />
      <div className="grid grid-cols-1 gap-2 sm:grid-cols-3">
        <Sparkline title="Daily Active Users" icon={UsersIcon} series={data.dauSeries} />
        <Sparkline title="Listings Created" icon={PackageIcon} series={data.listingsSeries} />
        <Sparkline title="Messages Sent" icon={MessageCircleIcon} series={data.messagesSeries} />
      </div>
      <div className="grid grid-cols-1 gap-2 sm:grid-cols-2">
        <TopCategories categories={data.topCategories} />
        <TopSearches searches={data.topSearches} />
      </div>
      <MostSaved saved={data.topSavedListings} />
      <Rates totals={data.totals} />
    </div>
  )
}

/**
 * The two rates arrive as percentages, not fractions, and are rounded to whole numbers here: 12.4
 * shows as 12, while `Rates` prints the same value as 12.4%.
 */
function Totals({ totals }: Pick<AdminAnalytics, 'totals'>) {
  return (
    <FigureGrid className="sm:grid-cols-3">
      <StatCard icon={UsersIcon} label="DAU Peak (14d)" value={totals.dauPeak} />
      <StatCard icon={PackageIcon} label="New Listings (14d)" value={totals.listingsCreated} />
      <StatCard icon={MessageCircleIcon} label="Messages (14d)" value={totals.messagesSent} />
      <StatCard icon={HeartIcon} label="Saved Listings" value={totals.savedListings} />
      <StatCard icon={BadgeDollarSignIcon} label="Sold %" value={Math.round(totals.conversionRate)} />
      <StatCard icon={HandshakeIcon} label="Offer Accept %" value={Math.round(totals.acceptanceRate)} />
    </FigureGrid>
  )
}

/**
 * Keeps one decimal even for whole numbers, so 8 becomes 8.0%.
 */
function Rates({ totals }: Pick<AdminAnalytics, 'totals'>) {
  return (
    <FigureGrid className="grid-cols-1 sm:grid-cols-2">
      <FigureTile
        label="Conversion (sold / total)"
        value={`${totals.conversionRate.toFixed(1)}%`}
        sub="Across all listings ever created."
      />
      <FigureTile
        label="Offer Acceptance (14d)"
        value={`${totals.acceptanceRate.toFixed(1)}%`}
        sub={`${totals.offerCount} offers · accepted vs decided.`}
      />
    </FigureGrid>
  )
}
