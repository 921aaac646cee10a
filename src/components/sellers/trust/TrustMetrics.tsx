/*
 * Turns a member's trust stats into a three-column grid of labeled tiles. One query supplies the
 * numbers, and the formatters turn rates, waits and ages into text.
 */
import { useQuery } from '@tanstack/react-query'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { formatAge } from '@/lib/sellers/short-times'
import { trustStatsQuery } from '@/lib/sellers/trust/trust-queries'
import { formatRate, formatWait } from '@/lib/sellers/trust/trust-texts'

/** All of a member's figures, for their own dashboard. */
export function TrustMetrics({ userId }: { userId: string }) {
  const { data: stats } = useQuery(trustStatsQuery(userId))
  // Leaves out the whole grid while loading, after a failed first load and for a member without
  // stats.
  if (!stats) return null
  // The tiles follow the order of these entries. The labels also serve as React keys. Without
  // reviews, the rating reads "No reviews" rather than an average.
  const figures = {
    'Verified deals': stats.verified_deals,
    Sales: stats.verified_sales_count,
    Purchases: stats.purchases_count,
    'Auctions won out': stats.auctions_completed,
    'Auction completion': formatRate(stats.auction_completion_rate),
    Rating:
      stats.reviews_count > 0 ? `${stats.avg_rating.toFixed(1)}★ (${stats.reviews_count})` : 'No reviews',
    'Response rate': formatRate(stats.response_rate),
    'Avg reply': formatWait(stats.avg_response_minutes),
    'Member for': formatAge(stats.account_age_days),
  }
  return (
    <FigureGrid className="grid-cols-3">
      {Object.entries(figures).map(([label, value]) => (
        <FigureTile
          key={label}
          label={label}
          value={value}
          className="flex flex-col justify-between px-2.5 [&_dd]:text-md"
        />
      ))}
    </FigureGrid>
  )
}
