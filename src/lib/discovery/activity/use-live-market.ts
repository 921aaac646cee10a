import { type Source, useLiveChanges } from '@/lib/backend/use-live-changes'

/** On a busy market something changes all the time, and every open home page hears of it. */
const REST_MS = 5000

/** Added views are no news. A deleted row is known by its key alone, which no filter finds. */
export function changesBesideViews(table: 'listings' | 'lf_posts'): Source[] {
  return [
    { table, filter: 'only_views_changed=eq.false' },
    { table, event: 'DELETE' },
  ]
}

/** Reads the queries under `key` again when the market moves, but never hurriedly. */
export function useLiveMarket(topic: string, key: string, more: Source[]) {
  useLiveChanges({
    topic,
    sources: [...changesBesideViews('listings'), { table: 'auctions' }, { table: 'verified_sales' }, ...more],
    keys: [[key]],
    restMs: REST_MS,
  })
}
