import { useQuery } from '@tanstack/react-query'
import { type LucideIcon, StoreIcon } from 'lucide-react'
import { Panel } from '@/components/ui/panel'
import { activeListingsCountQuery } from '@/lib/discovery/home/home-queries'

export function MetricTiles() {
  const { data: activeListings } = useQuery(activeListingsCountQuery())
  return (
    <div className="grid grid-cols-2 gap-3 sm:grid-cols-4">
      <MetricTile icon={StoreIcon} label="Active Listings" value={formatCount(activeListings)} />
    </div>
  )
}

function MetricTile({ icon: Icon, label, value }: { icon: LucideIcon; label: string; value: string }) {
  return (
    <Panel className="flex items-center gap-3 py-2.5 only:col-span-full">
      <Icon aria-hidden className="size-5 shrink-0 text-gold" />
      <dl className="flex min-w-0 flex-col-reverse">
        <dt className="text-ink-faint text-xs">{label}</dt>
        <dd className="price text-lg">{value}</dd>
      </dl>
    </Panel>
  )
}

const formatCount = (count: number | undefined) => (count ? `${count.toLocaleString()}+` : '—')
