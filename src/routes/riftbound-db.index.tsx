/*
 * Serves the Riftbound database hub. `q` comes from the parent route's validation, while this
 * route adds `listSort`. The trimmed `q` alone chooses which set list is prefetched.
 */
import { createFileRoute } from '@tanstack/react-router'
import { RiftboundDbPage } from '@/components/catalogue/riftbound/RiftboundDbPage'
import { RIFTBOUND_LIST_SORTS } from '@/data/card-sorts'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { riftboundSetsQuery } from '@/lib/catalogue/riftbound/riftbound-queries'

const readListSort = lenientSearch({ listSort: lenient.oneOf(RIFTBOUND_LIST_SORTS) })

export const Route = createFileRoute('/riftbound-db/')({
  // `listSort` wins when both keys are present, and `sort` is read only if `listSort` is null or
  // undefined. Either way the value goes through the same check against the allowed sorts.
  validateSearch: (search: Record<string, unknown>) => ({
    ...readListSort({ listSort: search.listSort ?? search.sort }),
    // Old links have `sort` instead of `listSort`. The router removes the undefined key from the URL.
    ...({ sort: undefined } as object),
  }),
  // Trimming lets ' origins ' and 'origins' share one query, and a missing `q` gives an empty
  // text.
  loaderDeps: ({ search: { q = '' } }) => ({ text: q.trim() }),
  loader: ({ context: { queryClient }, deps }) =>
    prefetchOnServer(() => [queryClient.prefetchQuery(riftboundSetsQuery(deps.text))]),
  head: () =>
    catalogueHead({
      title: 'Riftbound Card Database | Holvane',
      description: 'Browse Riftbound sets, search cards, and view external market reference prices.',
      share: { description: 'Browse Riftbound sets, search cards, and view external market references.' },
      canonical: '/riftbound-db',
    }),
  component: RiftboundDbPage,
})
