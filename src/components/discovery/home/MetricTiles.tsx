/*
 * Shows four small tiles with figures about the platform. The first two take their counts from one
 * query through formatCount, while the other two show fixed words and don't depend on it.
 */
import { useQuery } from '@tanstack/react-query'
import { ChartColumnIcon, GaugeIcon, LayersIcon, type LucideIcon, StoreIcon } from 'lucide-react'
import { Panel } from '@/components/ui/panel'
import { platformMetricsQuery } from '@/lib/discovery/home/home-queries'

/**
 * There is no loading state: until the query has data, both counts are undefined and appear as a
 * dash, so the tiles stay in place.
 */
export function MetricTiles() {
  const { data } = useQuery(platformMetricsQuery())
  return (
    <div className="grid grid-cols-2 gap-2 sm:grid-cols-4">
      <MetricTile icon={LayersIcon} label="Public Decks" value={formatCount(data?.publicDecks)} />
      <MetricTile icon={StoreIcon} label="Active Listings" value={formatCount(data?.activeListings)} />
      <MetricTile icon={ChartColumnIcon} label="Meta Analytics" value="Live" />
      <MetricTile icon={GaugeIcon} label="Deck Benchmarking" value="Active" />
    </div>
  )
}

/**
 * The term comes before its value in the markup, as a description list needs, and flex-col-reverse
 * puts the value on top visually.
 */
function MetricTile({ icon: Icon, label, value }: { icon: LucideIcon; label: string; value: string }) {
  return (
    <Panel className="flex items-center gap-2.5 px-3 py-2.5">
      <Icon aria-hidden className="size-5 shrink-0 text-gold max-[23rem]:hidden" />
      <dl className="flex min-w-0 flex-col-reverse">
        <dt className="truncate text-ink-faint text-xs">{label}</dt>
        <dd className="price text-lg">{value}</dd>
      </dl>
    </Panel>
  )
}

/**
 * Zero is treated like a missing count and gives the dash, never "0+". A count of 1234 becomes
 * "1,234+".
 */
const formatCount = (count: number | undefined) => (count ? `${count.toLocaleString('en-PH')}+` : '—')
