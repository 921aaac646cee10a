import { useQuery } from '@tanstack/react-query'
import { marketplaceActivityQuery } from '@/lib/discovery/browse/marketplace-activity'

/** Counts that show how busy the marketplace is. Hidden if all of them are 0. */
export function ActivityStrip({ game }: { game?: string }) {
  const { data, isPending } = useQuery(marketplaceActivityQuery(game))
  // Reserves the space while the counts load, so that nothing jumps.
  if (isPending) return <div className="h-11" />
  if (!data || data.activeListings + data.lfRequests + data.recentlySold === 0) return null
  return (
    <dl className="flex min-h-11 gap-4 sm:gap-6">
      <ActivityStat label="Active Listings" value={data.activeListings} />
      <ActivityStat label="LF Requests" value={data.lfRequests} />
      <ActivityStat label="Recently Sold" value={data.recentlySold} hint="7d" />
    </dl>
  )
}

function ActivityStat({ label, value, hint }: { label: string; value: number; hint?: string }) {
  return (
    <div className="flex flex-col-reverse justify-end">
      <dt className="text-2xs text-ink-faint uppercase sm:tracking-wider">
        {hint ? `${label} · ${hint}` : label}
      </dt>
      <dd className="price text-lg">{value.toLocaleString('en-PH')}</dd>
    </div>
  )
}
