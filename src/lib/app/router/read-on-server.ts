/**
 * For the loader of a page that reads its own data: the server waits for these reads, so that the first screen is in
 * the HTML. They have to be prefetches, which never fail: the page then reads again and shows its own error. In a
 * browser nothing happens here, so that no navigation waits.
 */
export function readOnServer(start: () => Promise<void>[]): Promise<void> | undefined {
  if (typeof window === 'undefined') return Promise.all(start()).then(() => {})
}
