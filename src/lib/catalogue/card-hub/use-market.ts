import { useQuery } from '@tanstack/react-query'
import type { MarketQueries } from './hub-queries'

export type Market = ReturnType<typeof useMarket>

/** The four lists start together and arrive, or fail, each by itself. */
export function useMarket(queries: MarketQueries) {
  return {
    listings: useQuery(queries.listings),
    auctions: useQuery(queries.auctions),
    lfPosts: useQuery(queries.lfPosts),
    sales: useQuery(queries.sales),
  }
}
