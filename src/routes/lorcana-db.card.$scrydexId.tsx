/*
 * Serves one Lorcana card. The loader prefetches the card in the chosen variant, and the component
 * draws it inside `PageOrNotFound`. Errors and missing cards get screens of their own here, in
 * place of the broader ones on the parent route.
 */
import { createFileRoute } from '@tanstack/react-router'
import {
  NotFoundLine,
  PageOrNotFound,
  RefreshScreen,
} from '@/components/catalogue/card-database/RouteScreens'
import { LorcanaCardDetailPage } from '@/components/catalogue/lorcana/LorcanaCardDetailPage'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { lorcanaCardQuery } from '@/lib/catalogue/lorcana/lorcana-queries'

/**
 * These keys add to the parent route's `q` and `listSort`.
 */
const validateSearch = strictSearch({
  variant: strict.text({ min: 1, max: 120 }),
  from: strict.text({ max: 1000 }),
})

export const Route = createFileRoute('/lorcana-db/card/$scrydexId')({
  validateSearch,
  // The variant is part of the query, so it has to be a dep for a change of variant to reach the
  // loader. `from` isn't used there and stays out.
  loaderDeps: ({ search: { variant } }) => ({ variant }),
  loader: ({ context: { queryClient }, params, deps }) =>
    prefetchOnServer(() => [queryClient.prefetchQuery(lorcanaCardQuery(params.scrydexId, deps.variant))]),
  // The id comes from the path, so the head doesn't depend on the card having loaded.
  head: ({ params: { scrydexId } }) =>
    catalogueHead({
      title: `Lorcana ${scrydexId} | Holvane`,
      description: `Disney Lorcana card ${scrydexId} with PHP-converted external market reference.`,
    }),
  component: () => (
    <PageOrNotFound>
      <LorcanaCardDetailPage />
    </PageOrNotFound>
  ),
  // The link leads to the hub, which doesn't need this card's data.
  errorComponent: (props) => (
    <RefreshScreen
      {...props}
      title="Unable to load this Lorcana card"
      link={{ to: '/lorcana-db', label: 'Back to Lorcana' }}
    />
  ),
  notFoundComponent: () => <NotFoundLine>Lorcana card not found.</NotFoundLine>,
})
