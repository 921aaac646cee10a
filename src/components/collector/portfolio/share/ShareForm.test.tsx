import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { shareableItemsQuery } from '@/lib/collector/portfolio/share/share-queries'
import { ShareForm } from './ShareForm'

test('a share can be saved if its cards could not be refetched', () => {
  const client = new QueryClient()
  const { queryKey } = shareableItemsQuery('ash')
  client.setQueryData(queryKey, [
    {
      id: 'pikachu',
      game: 'pokemon',
      cardName: 'Pikachu',
      imageUrl: null,
      quantity: 1,
      referencePricePhp: null,
      totalReferencePhp: null,
      itemType: 'raw',
    },
  ])
  client
    .getQueryCache()
    .find({ queryKey })!
    .setState({ status: 'error', error: new Error('offline') })
  const html = renderToStaticMarkup(
    <QueryClientProvider client={client}>
      <ShareForm share={null} userId="ash" mayHaveChanged={false} />
    </QueryClientProvider>,
  )
  expect(html).toContain('Include cards (1/1)')
  expect(html).not.toMatch(/ disabled=""[^>]*>Create share link/)
})
