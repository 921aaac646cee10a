/*
 * Serves the LF feed. `readLfSearch` reads the search values from the URL and the loader passes
 * them on to `lfFeedQuery`, so the prefetched feed matches the filters in the URL.
 */
import { createFileRoute } from '@tanstack/react-router'
import { LFFeedPage } from '@/components/community/lf/LFFeedPage'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { lfFeedQuery } from '@/lib/community/lf/lf-list-queries'
import { readLfSearch } from '@/lib/community/lf/lf-search'

export const Route = createFileRoute('/lf/')({
  validateSearch: readLfSearch,
  // The whole search is a dep because the query takes all of it. With fewer fields here, a change
  // to one left out wouldn't reach the query.
  loaderDeps: ({ search }) => search,
  loader: ({ context: { queryClient }, deps }) =>
    prefetchOnServer(() => [queryClient.prefetchQuery(lfFeedQuery(deps))]),
  head: () => ({
    meta: [
      { title: 'LF (Looking For) — Holvane' },
      {
        name: 'description',
        content: 'Buyer requests for trading cards. Find demand and connect with buyers.',
      },
      { property: 'og:title', content: 'LF — Looking For Board' },
      { property: 'og:description', content: 'Demand board for collectors and sellers.' },
    ],
  }),
  component: LFFeedPage,
})
