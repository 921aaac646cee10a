/*
 * Builds the queries for strips of related listings, auctions and LF posts, and for the trending
 * listings of a game. Listings and auctions go through `readSetFirst`, which may read twice: once
 * for the set and once without it. The strips stay disabled until a game is known. The query keys
 * hold the parameters that shape the result, so each combination is cached separately for five
 * minutes.
 */
import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { DAY, MINUTE } from '@/lib/base/time-units'
import { fetchListings } from '@/lib/discovery/home/home-queries'

/** What the items of a strip have in common with the page above it. Without a game there is no strip. */
export type Relation = {
  excludeId?: string
  game?: string | null
  category?: string | null
  setName?: string | null
  limit?: number
}

/**
 * From this many items of the same set on, no others are added.
 */
const ENOUGH = 4
const staleTime = 5 * MINUTE

/** Reads items of the same set first, and adds others if there are too few. A failed read returns nothing. */
export async function readSetFirst<Row extends { id: string }>(
  read: (setName: Relation['setName']) => Promise<Row[]>,
  setName: Relation['setName'],
  limit: number,
): Promise<Row[]> {
  // A failure here counts as an empty set, so the wider read still gets its chance.
  const ofSet = await read(setName).catch(() => [])
  // Without a set name the first read was already the wide one, and repeating it would bring
  // nothing new.
  if (ofSet.length >= ENOUGH || !setName) return ofSet
  const others = await read(null).catch(() => [])
  // The second read may return items of the set again, so these are removed by id. With a limit of
  // 5, "cab" followed by "xabycz" gives "cabxy".
  return [...ofSet, ...others.filter((other) => !ofSet.some(({ id }) => id === other.id))].slice(0, limit)
}

export const relatedListingsQuery = ({ excludeId, game, category, setName, limit = 12 }: Relation) =>
  queryOptions({
    queryKey: ['related-listings', excludeId, game, category, setName, limit],
    queryFn: () => {
      const filter = { status: 'approved', game, category, excludeId, orderBy: 'view_count', limit } as const
      // Only the set varies between the two reads; the other conditions and the order by views
      // stay the same.
      return readSetFirst((set) => fetchListings({ ...filter, setName: set }), setName, limit)
    },
    enabled: Boolean(game),
    staleTime,
  })

export const relatedAuctionsQuery = ({ excludeId, game, category, setName, limit = 10 }: Relation) =>
  queryOptions({
    queryKey: ['related-auctions', excludeId, game, category, setName, limit],
    queryFn: () =>
      readSetFirst(
        (set) => fetchAuctions({ excludeId, game, category, setName: set }, limit),
        setName,
        limit,
      ),
    enabled: Boolean(game),
    staleTime,
  })

async function fetchAuctions({ excludeId, game, category, setName }: Relation, limit: number) {
  let query = supabase.from('auctions').select('*').match({ status: 'active', game })
  if (category) query = query.eq('category', category)
  if (setName) query = query.eq('set_name', setName)
  if (excludeId) query = query.neq('id', excludeId)
  // Auctions that end soonest come first. A database error must be thrown here, because
  // `readSetFirst` relies on a rejected read to fall back.
  return (await query.order('ends_at').limit(limit).throwOnError()).data
}

export const relatedLfQuery = ({ excludeId, game, category, limit = 8 }: Relation) =>
  queryOptions({
    queryKey: ['related-lf', excludeId, game, category, limit],
    queryFn: async () => {
      let query = supabase.from('lf_posts').select('*').match({ status: 'open', game })
      if (category) query = query.eq('category', category)
      if (excludeId) query = query.neq('id', excludeId)
      // Urgent posts come first, and the newest first among them. The error is not thrown, so a
      // failed read shows an empty strip.
      const { data } = await query
        .order('urgent', { ascending: false })
        .order('created_at', { ascending: false })
        .limit(limit)
      return data ?? []
    },
    enabled: Boolean(game),
    staleTime,
  })

export const globalTrendingQuery = (game: string, windowDays: number, limit: number) =>
  queryOptions({
    queryKey: ['global-trending-game', game, windowDays, limit],
    queryFn: () => {
      // Computed when the query runs, so each refetch moves the window forward. The key holds only
      // its length in days, because a key with the current time would change on every render.
      const createdSince = new Date(Date.now() - windowDays * DAY).toISOString()
      return fetchListings({ status: 'approved', game, createdSince, orderBy: 'view_count', limit })
    },
    retry: false,
    staleTime,
  })
