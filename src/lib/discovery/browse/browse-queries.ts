import { infiniteQueryOptions, keepPreviousData } from '@tanstack/react-query'
import { containsText } from '@/lib/backend/literal-search'
import { DIFFERS_FOR_MEMBERS } from '@/lib/backend/read-as-visitor'
import { supabase } from '@/lib/backend/supabase'
import { LIVE_STATUSES, type ListingCardData, mapListingRowToCard } from '@/lib/listings/listing-card-data'
import { TILE_COLUMNS } from '@/lib/listings/listing-columns'
import { withPaidPrices } from '@/lib/listings/paid-prices'
import type { BrowseSearch, BrowseSort } from './browse-search'
import { buildOrClauses, expandSearch } from './expand-search'
import { scoreRow } from './score-row'

export const PAGE_SIZE = 24

export const browseListingsQuery = (search: BrowseSearch) =>
  infiniteQueryOptions({
    queryKey: ['browse', search],
    queryFn: ({ pageParam }) => fetchBrowseListings(search, pageParam),
    initialPageParam: 0,
    getNextPageParam: (last, pages) => (last.length === PAGE_SIZE ? pages.length : undefined),
    placeholderData: keepPreviousData,
    meta: DIFFERS_FOR_MEMBERS,
  })

/** Returns one page of tiles. In the default order, its best matches come first. */
export async function fetchBrowseListings(
  search: BrowseSearch,
  pageIndex: number,
): Promise<ListingCardData[]> {
  const expanded = expandSearch(search.q)
  const { view = 'active', sort = 'newest' } = search
  let query = narrowDown(supabase.from('browse_listings').select(TILE_COLUMNS), search)

  for (const [column, options] of ORDERS[sort]) query = query.order(column, options)
  if (view === 'sold') query = query.order('sold_at', { ascending: false, nullsFirst: false })
  // Without a unique last key, pages would repeat some tiles and skip others.
  const { data } = await query
    .order('id', { ascending: sort === 'price_asc' })
    .range(pageIndex * PAGE_SIZE, (pageIndex + 1) * PAGE_SIZE - 1)
    .throwOnError()

  const isRanked = sort === 'newest' && expanded.perTokenForms.length > 0
  const ranked = isRanked ? sortByScore(data, (row) => scoreRow(row, expanded)) : data
  return (await withPaidPrices(ranked)).map((row) => mapListingRowToCard(row))
}

/** Counts the tiles for a search; `null` if that fails. */
export async function countBrowseListings(search: BrowseSearch): Promise<number | null> {
  const listings = supabase.from('browse_listings').select('id', { count: 'exact', head: true })
  return (await narrowDown(listings, search)).count
}

type Read<Self> = {
  or: (conditions: string) => Self
  in: (column: 'status', values: readonly string[]) => Self
  filter: (column: string, operator: string, value: unknown) => Self
}

function narrowDown<Self extends Read<Self>>(read: Self, search: BrowseSearch): Self {
  const { view = 'active', loc, min, max, meetup, verified } = search
  // Pages show usernames with an @, so people type and paste it.
  const seller = search.seller?.trim().replace(/^@/, '')
  let query = read
  if (view === 'active') query = query.in('status', LIVE_STATUSES)
  else if (view === 'sold') query = query.or('and(status.eq.sold,sale_confirmation_status.eq.verified)')
  else query = query.or('status.neq.sold,sale_confirmation_status.eq.verified')

  for (const clause of buildOrClauses(expandSearch(search.q))) query = query.or(clause)
  for (const column of ['category', 'game', 'condition', 'language'] as const) {
    const value = search[column]
    if (value) query = query.filter(column, 'eq', value)
  }
  if (loc) query = query.filter('location', 'eq', loc)
  if (min !== undefined) query = query.filter('price', 'gte', min)
  if (max !== undefined) query = query.filter('price', 'lte', max)
  if (meetup) query = query.filter('meetup_available', 'is', true)
  if (verified) query = query.filter('seller_verified', 'is', true)
  if (!seller) return query
  return query.or(`${containsText('seller_username', seller)},${containsText('seller_display_name', seller)}`)
}

function sortByScore<Row>(rows: Row[], score: (row: Row) => number): Row[] {
  return rows
    .map((row) => ({ row, score: score(row) }))
    .sort((a, b) => b.score - a.score)
    .map(({ row }) => row)
}

type OrderKey = readonly [column: string, options: { ascending: boolean; nullsFirst?: boolean }]

const DOWN = { ascending: false }
const UP = { ascending: true }
const NEWEST: OrderKey = ['listed_at', DOWN]

/**
 * The columns of each sort order. Each order has a matching index, except the view count: with one, adding
 * views would have to update all indexes of the table.
 */
const ORDERS: Record<BrowseSort, OrderKey[]> = {
  newest: [NEWEST],
  price_asc: [['price', UP]],
  price_desc: [['price', DOWN]],
  most_viewed: [['view_count', DOWN]],
  featured: [['is_featured', DOWN], NEWEST],
  language: [
    ['language', UP],
    ['created_at', DOWN],
  ],
}
