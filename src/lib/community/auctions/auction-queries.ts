import { type QueryClient, queryOptions } from '@tanstack/react-query'
import type { SaveAttempt } from '@/lib/backend/add-row'
import { supabase } from '@/lib/backend/supabase'
import { isUuid } from '@/lib/base/is-uuid'
import { finalPrice } from './auction-state'

export const AUCTION_POLL_MS = 5000

export type AuctionRecord = NonNullable<Awaited<ReturnType<typeof fetchAuction>>>
export type Bid = Awaited<ReturnType<typeof fetchBids>>[number]

export const auctionQuery = (id: string) =>
  queryOptions({
    queryKey: ['auction', id],
    queryFn: () => fetchAuction(id),
    refetchInterval: AUCTION_POLL_MS,
  })

async function fetchAuction(id: string) {
  if (!isUuid(id)) return null
  const { data } = await supabase
    .from('auctions')
    .select(
      `*, seller:profiles!auctions_seller_id_fkey(id, username, display_name, verified),
      winner:profiles!auctions_winner_id_fkey(id, username, display_name)`,
    )
    .eq('id', id)
    .maybeSingle()
    .throwOnError()
  return data
}

export const bidsQuery = (id: string) =>
  queryOptions({
    queryKey: ['auction-bids', id],
    queryFn: () => fetchBids(id),
    refetchInterval: AUCTION_POLL_MS,
  })

async function fetchBids(id: string) {
  if (!isUuid(id)) return []
  const { data } = await supabase
    .from('bids')
    .select('id, bidder_id, amount, is_buy_now, bidder:profiles!bids_bidder_id_fkey(username, display_name)')
    .eq('auction_id', id)
    .eq('removed', false)
    .order('amount', { ascending: false })
    .order('created_at')
    .limit(50)
    .throwOnError()
  return data
}

export const auctionPhotosQuery = (id: string) =>
  queryOptions({
    queryKey: ['auction-photos', id],
    queryFn: async () => {
      const { data } = await supabase
        .from('auction_images')
        .select('image_url, thumbnail_url, role, display_order')
        .eq('auction_id', id)
        .order('display_order')
        .throwOnError()
      return data
    },
  })

/**
 * The sale that follows an auction. Only the two parties and staff may read it, so visitors don't request it.
 */
export const auctionSaleQuery = (id: string, isSignedIn: boolean) =>
  queryOptions({
    queryKey: ['auction-verified-sale', id],
    enabled: isSignedIn,
    staleTime: 0,
    queryFn: async () => {
      const { data } = await supabase
        .from('verified_sales')
        .select('id, buyer_confirmed, buyer_rejected')
        .eq('auction_id', id)
        .maybeSingle()
        .throwOnError()
      return data
    },
  })

/**
 * Refetches all queries with "auction" in the first part of their key, except photos, after an auction has
 * changed.
 */
export function refreshAuctions(queryClient: QueryClient) {
  return queryClient.invalidateQueries({
    predicate: ({ queryKey: [name] }) => String(name).includes('auction') && name !== 'auction-photos',
  })
}

export type NewBid = { auction_id: string; bidder_id: string; amount: number; is_buy_now: boolean }

/**
 * Places a bid. First calls `check`, which throws if the bid is invalid, unless an earlier attempt has
 * already saved it.
 */
export async function placeBid({ id, store }: SaveAttempt, bid: NewBid, check: () => void) {
  const bids = supabase.from('bids')
  await store('bids', () => {
    check()
    return bids.insert({ ...bid, id }).throwOnError()
  })
}

export async function sendAuctionSale(
  row: SaveAttempt,
  auction: AuctionRecord,
  terms: { transactionType: string; notes: string },
) {
  const { id, seller_id, winner_id, title, game, category } = auction
  // The database replaces the price and the item's details with those of the auction.
  const sale = {
    id: row.id,
    source: 'auction',
    auction_id: id,
    seller_id,
    buyer_id: winner_id,
    title,
    game,
    category,
    final_price: finalPrice(auction),
    transaction_type: terms.transactionType,
    notes: terms.notes.trim() || null,
  }
  await row.store('verified_sales', () => supabase.from('verified_sales').insert(sale).throwOnError())
}
