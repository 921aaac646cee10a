import { type Source, useLiveChanges } from '@/lib/backend/use-live-changes'

/** Every view of a listing changes its row, and every open home page hears of it. */
const REST_MS = 5000

/** Reads the queries under `key` again when the market moves, but never hurriedly. */
export function useLiveMarket(topic: string, key: string, more: Source[]) {
  useLiveChanges({
    topic,
    sources: [{ table: 'listings' }, { table: 'auctions' }, { table: 'verified_sales' }, ...more],
    keys: [[key]],
    restMs: REST_MS,
  })
}
