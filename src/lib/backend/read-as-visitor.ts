import type { QueryClient } from '@tanstack/react-query'

/**
 * The `meta` of queries that the server reads as a visitor although a member may see other rows: a
 * shadow-banned seller still sees their own. The visitor's rows stay on the screen until the member's load.
 */
export const DIFFERS_FOR_MEMBERS = { differsForMembers: true }

export const refetchForMember = (queryClient: QueryClient) =>
  queryClient.invalidateQueries({ predicate: ({ meta }) => meta?.differsForMembers === true })
