/*
 * Serves the detail page of one English One Piece card, addressed by `$scrydexId` and refined by
 * `variant` from the search. Search values are validated first, then the path id and `variant`
 * form the query that is prefetched into the shared query client. The title and description need
 * the id alone, so they do not depend on card data.
 */
import { createFileRoute } from '@tanstack/react-router'
import {
  NotFoundLine,
  PageOrNotFound,
  RefreshScreen,
} from '@/components/catalogue/card-database/RouteScreens'
import { OpEnCardDetailPage } from '@/components/catalogue/one-piece/OpEnCardDetailPage'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { opEnCardQuery } from '@/lib/catalogue/one-piece/one-piece-queries'

const validateSearch = strictSearch({
  variant: strict.text({ min: 1, max: 120 }),
  from: strict.text({ max: 1000 }),
})

export const Route = createFileRoute('/one-piece-db/en/card/$scrydexId')({
  validateSearch,
  // `from` is left out, so a change to it alone does not ask for another card query.
  loaderDeps: ({ search: { variant } }) => ({ variant }),
  loader: ({ context: { queryClient }, params, deps }) =>
    prefetchOnServer(() => [queryClient.prefetchQuery(opEnCardQuery(params.scrydexId, deps.variant))]),
  head: ({ params: { scrydexId } }) =>
    catalogueHead({
      title: `One Piece EN ${scrydexId} | Holvane`,
      description: `English One Piece card ${scrydexId} with PHP-converted external market reference.`,
    }),
  component: () => (
    <PageOrNotFound>
      <OpEnCardDetailPage />
    </PageOrNotFound>
  ),
  errorComponent: (props) => (
    <RefreshScreen
      {...props}
      title="Unable to load this card"
      link={{ to: '/one-piece-db', label: 'Back to One Piece DB' }}
    />
  ),
  notFoundComponent: () => <NotFoundLine>English One Piece card not found.</NotFoundLine>,
})
