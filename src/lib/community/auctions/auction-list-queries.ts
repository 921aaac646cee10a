/*
 * Reads the lists of auctions: the tabs, the search and a member's watched auctions. Tabs and
 * search share one base query, which returns at most 60 active auctions, and both are refetched
 * every 30 seconds. The watched auctions are read in full, whatever their status, and aren't
 * polled. A separate call asks the database to settle auctions that have ended.
 */
import { queryOptions } from '@tanstack/react-query'
import { readAll } from '@/lib/backend/read-all'
import { DIFFERS_FOR_MEMBERS } from '@/lib/backend/read-as-visitor'
import { supabase } from '@/lib/backend/supabase'
import { logQueryError } from '@/lib/base/log-query-error'
import { buildOrClauses, expandSearch } from '@/lib/discovery/browse/expand-search'
import type { AuctionSort } from './auction-tabs'

const POLL_MS = 30_000

/** Leaves out the texts that no tile shows, since the whole list is refetched with each poll. */
const TILE_COLUMNS =
  'id, title, image_url, thumbnail_url, starting_bid, current_bid, reserve_price, buy_now_price, no_reserve, bid_count, watch_count, ends_at, status'

/**
 * Builds a new query for each call, because Supabase's filter methods change the builder that they
 * are called on.
 */
const openAuctions = () => supabase.from('auctions').select(TILE_COLUMNS).eq('status', 'active').limit(60)

/** Each sort order has a matching database index. */
function selectTab(sort: AuctionSort) {
  switch (sort) {
    case 'ending':
      return openAuctions().order('ends_at')
    case 'new':
      return openAuctions().order('created_at', { ascending: false })
    case 'highest':
      // Postgres sorts nulls first in descending order, so without `nullsFirst: false` the
      // auctions without a bid would lead the list.
      return openAuctions().order('current_bid', { ascending: false, nullsFirst: false })
    case 'watched':
      return openAuctions().order('watch_count', { ascending: false })
    case 'no_reserve':
      return openAuctions().eq('no_reserve', true).order('ends_at')
    case 'bin':
      return openAuctions().not('buy_now_price', 'is', null).order('ends_at')
  }
}

export const auctionsQuery = (sort: AuctionSort) =>
  queryOptions({
    queryKey: ['auctions', sort],
    queryFn: async () => {
      try {
        return (await selectTab(sort).throwOnError()).data
      } catch (error) {
        logQueryError('auctions', 'active_auctions', error, { sort })
        // Rethrown after logging, since React Query would otherwise take the failed load for a
        // success.
        throw error
      }
    },
    refetchInterval: POLL_MS,
    meta: DIFFERS_FOR_MEMBERS,
  })

type AuctionSearch = { game?: string; q?: string }

export const browseAuctionsQuery = ({ game, q }: AuctionSearch) =>
  queryOptions({
    queryKey: ['browse-auctions', game ?? null, q ?? null],
    queryFn: () => fetchBrowseAuctions({ game, q }),
    refetchInterval: POLL_MS,
  })

export async function fetchBrowseAuctions({ game, q }: AuctionSearch) {
  // Starting from this tab limits the search to active auctions, with the earliest end first.
  let query = selectTab('ending')
  if (game) query = query.eq('game', game)
  // Repeated `or` filters are combined with AND: an auction has to match each clause, but one
  // alternative within a clause is enough.
  for (const clause of buildOrClauses(expandSearch(q))) query = query.or(clause)
  return (await query.throwOnError()).data
}

export type SavedAuction = Awaited<ReturnType<typeof fetchSavedAuctions>>[number]

export const savedAuctionsQuery = (userId: string) =>
  queryOptions({ queryKey: ['saved-auctions', userId], queryFn: () => fetchSavedAuctions(userId) })

/** Returns the watched auctions, newest watch first. Leaves out those that the user may no longer see. */
async function fetchSavedAuctions(userId: string) {
  const watches = await readAll(() =>
    supabase
      .from('auction_watches')
      .select('auction:auctions(*, seller:profiles!auctions_seller_id_fkey(username, display_name))')
      .eq('user_id', userId)
      .order('created_at', { ascending: false })
      .order('id'),
  )
  // A watch whose auction can't be read holds null here, which becomes an empty array that
  // `flatMap` drops.
  return watches.flatMap(({ auction }) => auction ?? [])
}

/** Asks the backend to close overdue auctions. Errors are ignored: the next visitor's page asks again. */
export async function settleEndedAuctions(): Promise<void> {
  // The `await` matters, because Supabase sends the request only once the builder is awaited.
  // Database errors come back in the result, which is not examined.
  await supabase.rpc('settle_ended_auctions')
}
