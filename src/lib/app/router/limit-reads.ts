import type { QueryClient } from '@tanstack/react-query'

const TIMEOUT_MS = 3000

/**
 * Limits how long a page that the server renders waits for the backend. Queries still pending after that are
 * removed from its cache, as if never started, so that the browser runs them, without this limit.
 */
export function limitReads(queryClient: QueryClient) {
  const stop = queryClient.getQueryCache().subscribe(() => {
    stop()
    setTimeout(() => queryClient.removeQueries({ predicate: isUnread }), TIMEOUT_MS).unref()
  })
}

const isUnread = ({ state }: { state: { status: string } }) => state.status === 'pending'

/**
 * Returns a signal for requests that bypass the query cache. On the server, the signal aborts after
 * `TIMEOUT_MS`; in a browser, it never aborts.
 */
export const serverTimeoutSignal = () =>
  typeof window === 'undefined' ? AbortSignal.timeout(TIMEOUT_MS) : new AbortController().signal
