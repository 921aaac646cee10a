import { FlameIcon } from 'lucide-react'
import { Panel } from '@/components/ui/panel'
import { Skeleton } from '@/components/ui/skeleton'
import { pluralize } from '@/lib/base/pluralize'
import { countStock, ratePulse } from '@/lib/catalogue/card-hub/market-figures'
import type { Market } from '@/lib/catalogue/card-hub/use-market'

const ACTIVITY_CLASSES = { High: 'text-good', Moderate: 'text-warn', Low: 'text-ink-soft' }

export function MarketPulse(market: Market) {
  const { listings, auctions, lfPosts, sales } = market
  // If one list is missing, the rating would be too low. The list's own section shows the error.
  if (Object.values(market).some((query) => query.isLoadingError)) return null
  if (!listings.data || !auctions.data || !lfPosts.data || !sales.data) {
    return <Skeleton className="mt-4 h-21 rounded-md" />
  }
  const { activity, confidence, dataPoints } = ratePulse({
    listings: listings.data.length,
    auctions: auctions.data.length,
    lfPosts: lfPosts.data.length,
    sales: sales.data.length,
    views: countStock(listings.data).views,
  })
  return (
    <Panel className={`mt-4 flex items-center gap-3 ${ACTIVITY_CLASSES[activity]}`}>
      <FlameIcon aria-hidden className="size-7 shrink-0" />
      <div>
        <h2 className="font-medium font-sans text-ink-faint text-xs">Market Pulse</h2>
        <p className="font-display font-semibold text-lg">{activity} Activity</p>
        <p className="text-ink-soft text-xs">
          {confidence} confidence · {pluralize(dataPoints, 'Holvane signal')}
        </p>
      </div>
    </Panel>
  )
}
