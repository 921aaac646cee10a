import { useQuery } from '@tanstack/react-query'
import type { MarketQueries } from './hub-queries'

export type Market = ReturnType<typeof useMarket>

/** Loads the four lists in parallel. Each can fail on its own. */
export function useMarket(queries: MarketQueries) {
  return {
    listings: useQuery(queries.listings),
    auctions: useQuery(queries.auctions),
    lfPosts: useQuery(queries.lfPosts),
    sales: useQuery(queries.sales),
  }
}
