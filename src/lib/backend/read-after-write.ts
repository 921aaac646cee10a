import type { QueryClient, QueryKey } from '@tanstack/react-query'

/**
 * For what can be pressed before its page has loaded. A first read that is still on its way may not have seen the write,
 * and invalidating alone would take its answer for the new one.
 */
export async function readAfterWrite(queryClient: QueryClient, queryKey: QueryKey) {
  await queryClient.cancelQueries({ queryKey })
  await queryClient.invalidateQueries({ queryKey })
}

/** The `meta` of a query that asks a provider who counts requests. */
export const COSTS_CREDITS = { costsCredits: true }

/** The write may have been stored all the same: a connection also breaks while the answer is on its way. */
export const readAfterFailure = (queryClient: QueryClient) =>
  queryClient.invalidateQueries({ predicate: ({ meta }) => !meta?.costsCredits })
