/**
 * For route loaders: makes the server wait for these reads, so that the HTML contains the first screen. They
 * must be prefetches, which never throw: if one fails, the page refetches and shows its own error. Does
 * nothing in a browser, so that no navigation waits.
 */
export function prefetchOnServer(start: () => Promise<void>[]): Promise<void> | undefined {
  if (typeof window === 'undefined') return Promise.all(start()).then(() => {})
}
