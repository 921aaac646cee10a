import { type Source, useLiveChanges } from '@/lib/backend/use-live-changes'

/**
 * Minimum time between two refetches: on a busy market something changes all the time, and every open home
 * page receives the events.
 */
const REST_MS = 5000

/**
 * Returns the sources of all changes except added views. Deletions need a source without a filter: of a
 * deleted row only the key is known.
 */
export function changesBesideViews(table: 'listings' | 'lf_posts'): Source[] {
  return [
    { table, filter: 'only_views_changed=eq.false' },
    { table, event: 'DELETE' },
  ]
}

/** Refetches the queries under `key` when the market changes, but not more often than every `REST_MS`. */
export function useLiveMarket(topic: string, key: string, more: Source[]) {
  useLiveChanges({
    topic,
    sources: [...changesBesideViews('listings'), { table: 'auctions' }, { table: 'verified_sales' }, ...more],
    keys: [[key]],
    restMs: REST_MS,
  })
}
