import type { QueryClient, QueryKey } from '@tanstack/react-query'

/**
 * For what can be pressed before its page has loaded. A first read that is still on its way may not have seen the write,
 * and invalidating alone would take its answer for the new one.
 */
export async function readAfterWrite(queryClient: QueryClient, queryKey: QueryKey) {
  await queryClient.cancelQueries({ queryKey })
  await queryClient.invalidateQueries({ queryKey })
}
