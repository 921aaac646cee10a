/*
 * Serves one Riftbound set page, keyed by `$expansionId`. The set and its cards are prefetched
 * together as two separate queries that take the id alone. Sort, market and the other filters are
 * validated for the page but stay out of the loader, so they do not change what is prefetched.
 */
import { createFileRoute } from '@tanstack/react-router'
import { NotFoundLine, PageOrNotFound, RetryScreen } from '@/components/catalogue/card-database/RouteScreens'
import { RiftboundSetPage } from '@/components/catalogue/riftbound/RiftboundSetPage'
import { MARKET_FILTERS, RIFTBOUND_SORTS } from '@/data/card-sorts'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { riftboundSetCardsQuery, riftboundSetQuery } from '@/lib/catalogue/riftbound/riftbound-queries'

const validateSearch = lenientSearch({
  from: lenient.truncateText(500),
  sort: lenient.oneOf(RIFTBOUND_SORTS),
  market: lenient.oneOf(MARKET_FILTERS),
  rarity: lenient.truncateText(500),
  domain: lenient.truncateText(500),
  type: lenient.truncateText(500),
})

export const Route = createFileRoute('/riftbound-db/sets/$expansionId')({
  validateSearch,
  loader: ({ context: { queryClient }, params: { expansionId } }) =>
    prefetchOnServer(() => [
      queryClient.prefetchQuery(riftboundSetQuery(expansionId)),
      queryClient.prefetchQuery(riftboundSetCardsQuery(expansionId)),
    ]),
  // The head shows the id rather than a set name, as it does not read the prefetched data.
  head: ({ params: { expansionId } }) =>
    catalogueHead({
      title: `Riftbound Set ${expansionId} | Holvane`,
      description: `Browse Riftbound cards in set ${expansionId} with external market reference prices.`,
    }),
  component: () => (
    <PageOrNotFound>
      <RiftboundSetPage />
    </PageOrNotFound>
  ),
  errorComponent: (props) => <RetryScreen {...props} title="Unable to load cards for this set." />,
  // Not-found signals come here, while other errors go to the retry screen.
  notFoundComponent: () => <NotFoundLine>Not found.</NotFoundLine>,
})
