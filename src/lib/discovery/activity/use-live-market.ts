import { type Source, useLiveChanges } from '@/lib/backend/use-live-changes'

/**
 * Minimum time between two refetches (ms). On a busy market something changes all the time, and every open
 * home page receives the events.
 */
const REST_MS = 5000

/**
 * Returns the sources for all changes except new views. Deletions need a source without a filter, because
 * their events contain only the row's key.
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
