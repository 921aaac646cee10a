import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { COSTS_CREDITS, refetchAfterFailure } from './refetch-after-write'

test('a failed write refetches all queries, except those that cost provider credits', async () => {
  const client = new QueryClient()
  await client.fetchQuery({ queryKey: ['jobs'], queryFn: () => 1 })
  await client.fetchQuery({ queryKey: ['provider'], queryFn: () => 1, meta: COSTS_CREDITS })
  await refetchAfterFailure(client)
  const isStale = (name: string) => client.getQueryState([name])?.isInvalidated
  expect([isStale('jobs'), isStale('provider')]).toEqual([true, false])
})
