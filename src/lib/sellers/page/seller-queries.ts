import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query'
import { type Cursor, newestFirst } from '@/lib/backend/newest-first'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'
import { MINUTE } from '@/lib/base/time-units'
import { withPaidPrices } from '@/lib/listings/paid-prices'
import { measureResponseRate } from './response-rate'

export type SellerLfPost = Awaited<ReturnType<typeof fetchSellerLfPosts>>[number]

/** The seller's profile; `null` if the account doesn't exist. */
export const sellerProfileQuery = (id: string) =>
  queryOptions({
    queryKey: ['seller-profile', id],
    queryFn: async () =>
      (await supabase.from('profiles').select('*').eq('id', id).maybeSingle().throwOnError()).data,
  })

/**
 * Returns the `staleTime` for data that the server has read as a visitor. If the data is empty, the browser
 * refetches it immediately, because sellers see their own listings even when these are hidden from visitors.
 */
const freshUnless = (isEmpty: boolean) => (isEmpty ? 0 : MINUTE)

export const sellerCountsQuery = (id: string) =>
  queryOptions({
    queryKey: ['seller-counts', id],
    queryFn: () => fetchSellerCounts(id),
    staleTime: ({ state }) => freshUnless(!state.data?.approved),
  })

async function fetchSellerCounts(id: string) {
  const head = { count: 'exact', head: true } as const
  const listings = (status: string) =>
    supabase.from('listings').select('id', head).match({ seller_id: id, status })
  const posts = (status: string) =>
    supabase.from('lf_posts').select('id', head).match({ user_id: id, status })
  const reads = [listings('approved'), listings('reserved'), listings('sold'), posts('open'), posts('found')]
  const [approved = 0, reserved = 0, sold = 0, lfOpen = 0, lfFound = 0] = await Promise.all(
    reads.map(async (read) => (await read.throwOnError()).count ?? 0),
  )
  return { approved, active: approved + reserved, sold, lfOpen, lfFound }
}

const SHELVES = { approved: newestFirst(24), sold: newestFirst(12) }

/** The seller's approved listings without the reserved ones, or those that were sold. */
export const sellerListingsQuery = (id: string, status: keyof typeof SHELVES) =>
  infiniteQueryOptions({
    queryKey: ['seller-listings', id, status],
    queryFn: ({ pageParam }) => fetchSellerListings(id, status, pageParam),
    ...SHELVES[status].options,
    staleTime: ({ state }) => freshUnless(!state.data?.pages[0]?.length),
  })

async function fetchSellerListings(id: string, status: keyof typeof SHELVES, after: Cursor) {
  const read = supabase
    .from('listings')
    .select(
      `id, title, price, game, condition, category, grading_company, grade, language, status, quantity_available,
      created_at, sold_at, sale_confirmation_status, show_sold_price, thumbnail_url,
      listing_images(image_url, thumbnail_url, display_order)`,
    )
    .match({ seller_id: id, status })
  // The page shows only the latest sales, so these are never continued.
  if (status === 'sold') read.order('sold_at', { ascending: false })
  return withPaidPrices((await SHELVES[status].page(read, after).throwOnError()).data)
}

export const sellerLfPostsQuery = (id: string) =>
  queryOptions({ queryKey: ['seller-lf', id], queryFn: () => fetchSellerLfPosts(id) })

async function fetchSellerLfPosts(id: string) {
  const { data } = await supabase
    .from('lf_posts')
    .select('id, title, game, status, urgent, cash_ready, reference_image_url')
    .eq('user_id', id)
    .order('created_at', { ascending: false })
    .limit(8)
    .throwOnError()
  return data
}

/** When the seller was last active on a listing, and how often they reply to this viewer. */
export const sellerActivityQuery = (id: string, viewerId: string | undefined) =>
  queryOptions({
    queryKey: ['seller-activity', id, viewerId ?? null],
    queryFn: async () => {
      const [lastActiveAt, responseRate] = await Promise.all([
        fetchLastActivity(id),
        viewerId && viewerId !== id ? fetchResponseRate(id, viewerId) : null,
      ])
      return { lastActiveAt, responseRate }
    },
  })

async function fetchLastActivity(id: string) {
  const { data } = await supabase
    .from('listings')
    .select('seller_active_at')
    .eq('seller_id', id)
    .order('seller_active_at', { ascending: false })
    .limit(1)
    .throwOnError()
  return data[0]?.seller_active_at ?? null
}

async function fetchResponseRate(id: string, viewerId: string) {
  const pair = [id, viewerId]
  const messages = await readAll(() =>
    supabase
      .from('messages')
      .select('sender_id, created_at')
      .in('sender_id', pair)
      .in('recipient_id', pair)
      .order('created_at')
      .order('id'),
  )
  return measureResponseRate(messages, viewerId)
}
