/*
 * Serves the page of one Riftbound card, keyed by `$cardId`. The id alone selects the prefetched
 * query and fills the head text, so neither depends on `from`. Errors and not-found results end in
 * different screens.
 */
import { createFileRoute } from '@tanstack/react-router'
import { NotFoundLine, PageOrNotFound, RetryScreen } from '@/components/catalogue/card-database/RouteScreens'
import { RiftboundCardPage } from '@/components/catalogue/riftbound/RiftboundCardPage'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { riftboundCardQuery } from '@/lib/catalogue/riftbound/riftbound-queries'

const validateSearch = strictSearch({ from: strict.text({ max: 1000 }) })

export const Route = createFileRoute('/riftbound-db/card/$cardId')({
  validateSearch,
  // Passing a function delays the prefetch until `prefetchOnServer` calls it.
  loader: ({ context: { queryClient }, params }) =>
    prefetchOnServer(() => [queryClient.prefetchQuery(riftboundCardQuery(params.cardId))]),
  head: ({ params: { cardId } }) =>
    catalogueHead({
      title: `Riftbound Card ${cardId} | Holvane`,
      description: `Riftbound card ${cardId} with external market reference price.`,
    }),
  component: () => (
    <PageOrNotFound>
      <RiftboundCardPage />
    </PageOrNotFound>
  ),
  errorComponent: (props) => <RetryScreen {...props} title="Unable to load this card." />,
  // Rendered when the router's not-found signal reaches this route, which it keeps apart from
  // ordinary errors.
  notFoundComponent: () => <NotFoundLine>Card not found.</NotFoundLine>,
})
