import type { QueryClient, QueryKey } from '@tanstack/react-query'

/**
 * Refetches a query after a write that is possible before its page has loaded. A first read may still be
 * running without having seen the write, and invalidating alone would accept its result.
 */
export async function refetchAfterWrite(queryClient: QueryClient, queryKey: QueryKey) {
  await queryClient.cancelQueries({ queryKey })
  await queryClient.invalidateQueries({ queryKey })
}

/** The `meta` of queries to providers that charge for each request. */
export const COSTS_CREDITS = { costsCredits: true }

/** Refetches all free queries after a failed write: it may have been saved, with only its response lost. */
export const refetchAfterFailure = (queryClient: QueryClient) =>
  queryClient.invalidateQueries({ predicate: ({ meta }) => !meta?.costsCredits })
