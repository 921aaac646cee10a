import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { supabase } from '@/lib/backend/supabase'
import { DAY, HOUR, MINUTE, startOfStep } from '@/lib/base/time-units'
import { fetchPublicSales } from '@/lib/discovery/market/public-sales'
import { LIVE_STATUSES } from '@/lib/listings/listing-card-data'

const NEWEST_FIRST = { ascending: false }
const fromNow = (offset: number) => new Date(Date.now() + offset).toISOString()
const runningAuctions = () =>
  supabase
    .from('auctions')
    .select('id, title, starting_bid, current_bid, created_at, ends_at')
    .eq('status', 'active')
    .gt('ends_at', fromNow(0))

async function rowsOf<Row>(read: PromiseLike<{ data: Row[] | null }>): Promise<Row[]> {
  return (await read).data ?? []
}

/**
 * One read for each kind of activity. If a read fails, its kind stays empty until the next refetch, half a
 * minute later.
 */
export const ACTIVITY_READS = {
  listings: (cutOff: string) =>
    rowsOf(
      supabase
        .from('listings')
        .select('id, title, price, created_at')
        .in('status', LIVE_STATUSES)
        .is('sold_at', null)
        .gte('created_at', cutOff)
        .order('created_at', { ascending: false, nullsFirst: false })
        .limit(15),
    ),
  sales: (cutOff: string) => fetchPublicSales({ since: cutOff, limit: 15 }).catch(() => []),
  started: (cutOff: string) =>
    rowsOf(runningAuctions().gte('created_at', cutOff).order('created_at', NEWEST_FIRST).limit(10)),
  ending: () => rowsOf(runningAuctions().lte('ends_at', fromNow(HOUR)).order('ends_at').limit(8)),
  bids: () =>
    rowsOf(
      supabase
        .from('bids')
        .select('id, amount, created_at, auction_id, auctions(title)')
        .eq('removed', false)
        .gte('created_at', fromNow(-HOUR))
        .order('created_at', NEWEST_FIRST)
        .limit(10),
    ),
  posts: (cutOff: string) =>
    rowsOf(
      supabase
        .from('lf_posts')
        .select('id, title, created_at')
        .eq('status', 'open')
        .gte('created_at', cutOff)
        .order('created_at', NEWEST_FIRST)
        .limit(10),
    ),
}

type Reads = typeof ACTIVITY_READS
export type ActivityRows = { [Kind in keyof Reads]?: Awaited<ReturnType<Reads[Kind]>> }

function usePolled<Rows>(key: string[], queryFn: () => Promise<Rows>) {
  return useQuery({ queryKey: ['activity', ...key], queryFn, staleTime: 20_000, refetchInterval: 30_000 })
    .data
}

/**
 * The activity of the last day, but only the bids of the last hour. Returns each kind as soon as it has
 * loaded.
 */
export function useActivityRows(): { rows: ActivityRows; isLoading: boolean } {
  // Rounded, so that the home page and the full feed share their cached queries.
  const [cutOff] = useState(() => new Date(startOfStep(Date.now(), 5 * MINUTE) - DAY).toISOString())
  const rows = {
    listings: usePolled(['listings', cutOff], () => ACTIVITY_READS.listings(cutOff)),
    sales: usePolled(['sales', cutOff], () => ACTIVITY_READS.sales(cutOff)),
    started: usePolled(['auctions-started', cutOff], () => ACTIVITY_READS.started(cutOff)),
    ending: usePolled(['auctions-ending'], ACTIVITY_READS.ending),
    bids: usePolled(['bids', cutOff], ACTIVITY_READS.bids),
    posts: usePolled(['lf', cutOff], () => ACTIVITY_READS.posts(cutOff)),
  }
  // The kind that loads first may be empty. Without this check, the message for an empty feed would flash.
  const kinds = Object.values(rows)
  return { rows, isLoading: kinds.includes(undefined) && !kinds.some((kind) => kind?.length) }
}
