/*
 * Serves the One Piece database hub, with `tab` and `lang` taken from search values that the
 * parent route validates. Those two values decide which set list, if any, is prefetched into the
 * query client.
 */
import { createFileRoute } from '@tanstack/react-router'
import { OnePieceDbPage } from '@/components/catalogue/one-piece/OnePieceDbPage'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { dozadSetsQuery, opEnSetsQuery } from '@/lib/catalogue/one-piece/one-piece-queries'

export const Route = createFileRoute('/one-piece-db/')({
  loaderDeps: ({ search: { tab, lang } }) => ({ tab, lang }),
  loader: ({ context: { queryClient }, deps: { tab, lang } }) =>
    prefetchOnServer(() => {
      // An empty list means nothing is prefetched for the search tab, whatever `lang` says.
      if (tab === 'search') return []
      if (lang === 'EN') return [queryClient.prefetchQuery(opEnSetsQuery())]
      // A missing `lang` lands here too, just like `JP`.
      return [queryClient.prefetchQuery(dozadSetsQuery())]
    }),
  head: () =>
    catalogueHead({
      title: 'One Piece Card Database | Holvane',
      description:
        'Browse One Piece sets, search cards, and view external market reference prices on Holvane.',
      share: {
        description: 'Browse One Piece sets and search cards. External market reference prices included.',
      },
      canonical: '/one-piece-db',
    }),
  component: OnePieceDbPage,
})
