import type { QueryClient } from '@tanstack/react-query'

const PATIENCE = 3000

/**
 * For the cache of a page that the server renders. A backend that hangs must not hold up the page: whatever is not read
 * in time leaves the cache as if nobody had asked, so that the browser reads it, with all the time that it needs.
 */
export function limitReads(queryClient: QueryClient) {
  const stop = queryClient.getQueryCache().subscribe(() => {
    stop()
    setTimeout(() => queryClient.removeQueries({ predicate: isUnread }), PATIENCE).unref()
  })
}

const isUnread = ({ state }: { state: { status: string } }) => state.status === 'pending'

/** The same limit for a read of the server that goes past the cache. */
export const pageSignal = () =>
  typeof window === 'undefined' ? AbortSignal.timeout(PATIENCE) : new AbortController().signal
