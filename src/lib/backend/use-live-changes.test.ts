import { setTimeout as sleep } from 'node:timers/promises'
import { QueryClient, QueryObserver } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { createRefresher } from './use-live-changes'

test('changes during the first read are not lost, and a burst of them costs few reads', async () => {
  const queryClient = new QueryClient()
  let stored = 0
  let reads = 0
  const queryFn = () => {
    reads++
    return sleep(5, stored)
  }
  const leave = new QueryObserver(queryClient, { queryKey: ['thread'], queryFn }).subscribe(() => {})
  const refresh = createRefresher(queryClient, () => [['thread']])

  await Promise.all(
    Array.from({ length: 100 }, () => {
      stored++
      return refresh()
    }),
  )
  expect(queryClient.getQueryData(['thread'])).toBe(100)
  expect(reads).toBeLessThanOrEqual(3)
  leave()
})
