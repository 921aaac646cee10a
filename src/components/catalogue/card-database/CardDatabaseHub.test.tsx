/*
 * Renders the hub to static HTML from a prepared query cache, to check that a failed refetch
 * doesn't remove a game that was found earlier.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test, vi } from 'vitest'
import * as checks from '@/lib/catalogue/card-database/has-data-queries'
import { CardDatabaseHub } from './CardDatabaseHub'

vi.mock(import('@tanstack/react-router'), async (original) => ({
  ...(await original()),
  Link: (({ children }: { children: ReactNode }) => children) as never,
}))

test('the games stay listed when refetching them fails', () => {
  const client = new QueryClient()
  for (const { queryKey } of Object.values(checks)) {
    client.setQueryData(queryKey, { hasData: true })
    // Changing only the status and the error keeps the data set above, as a failed refetch does.
    client
      .getQueryCache()
      .find({ queryKey })
      ?.setState({ status: 'error', error: new Error('offline') })
  }
  const html = renderToStaticMarkup(
    <QueryClientProvider client={client}>
      <CardDatabaseHub />
    </QueryClientProvider>,
  )
  expect(html).toContain('Lorcana')
})
