/*
 * Passes what useRecentlyViewed returns to a query and shows the result in one row, with an empty
 * list as long as there is no data.
 */
import { useQuery } from '@tanstack/react-query'
import { HistoryIcon } from 'lucide-react'
import { recentlyViewedQuery } from '@/lib/discovery/home/home-queries'
import { useRecentlyViewed } from '@/lib/discovery/interest/recently-viewed'
import { HRow } from './HRow'

export function RecentlyViewed() {
  const { data = [] } = useQuery(recentlyViewedQuery(useRecentlyViewed()))
  return <HRow title="Recently Viewed" icon={HistoryIcon} items={data} />
}
