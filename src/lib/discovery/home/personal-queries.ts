import { queryOptions } from '@tanstack/react-query'
import { containsText, quoteForFilter } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'
import { DAY, MINUTE } from '@/lib/base/time-units'
import { fetchListings } from './home-queries'

const staleTime = 5 * MINUTE

export const trendingInGameQuery = (game: string) =>
  queryOptions({
    queryKey: ['trending-game', game],
    queryFn: () => {
      const createdSince = new Date(Date.now() - 14 * DAY).toISOString()
      return fetchListings({ game, createdSince, orderBy: 'view_count', limit: 10 })
    },
    staleTime,
  })

export const followedSellersQuery = (userId: string) =>
  queryOptions({
    queryKey: ['followed-sellers-listings', userId],
    queryFn: async () => {
      const { data } = await supabase
        .from('seller_follows')
        .select('seller_id')
        .eq('user_id', userId)
        .limit(50)
        .throwOnError()
      return data.length > 0
        ? fetchListings({ sellerIds: data.map((follow) => follow.seller_id), limit: 12 })
        : []
    },
    staleTime,
  })

export const watchedCardsActivityQuery = (userId: string) =>
  queryOptions({
    queryKey: ['watched-cards-activity', userId],
    queryFn: () => fetchListingsOfWatchedCards(userId),
    staleTime,
  })

async function fetchListingsOfWatchedCards(userId: string) {
  const { data: watches } = await supabase
    .from('card_watches')
    .select('card_id, set_code, name')
    .eq('user_id', userId)
    .order('created_at', { ascending: false })
    .limit(20)
    .throwOnError()
  const terms = watches.flatMap(({ card_id, set_code, name }) =>
    card_id
      ? [`card_id.eq.${quoteForFilter(card_id)}`]
      : [
          ...(set_code ? [containsText('set_name', set_code)] : []),
          ...(name ? [containsText('title', name)] : []),
        ],
  )
  return terms.length > 0 ? fetchListings({ anyOf: [...new Set(terms)].slice(0, 20), limit: 12 }) : []
}
