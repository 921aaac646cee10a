/*
 * Serves one Lorcana set. The loader asks for the set's cards and the USD to PHP rate together,
 * and the filters in the URL reach neither query, so the same list is requested whatever is
 * chosen. Errors and missing sets have their own screens here.
 */
import { createFileRoute } from '@tanstack/react-router'
import {
  isModuleError,
  NotFoundLine,
  PageOrNotFound,
  RefreshScreen,
  RetryScreen,
} from '@/components/catalogue/card-database/RouteScreens'
import { LorcanaSetPage } from '@/components/catalogue/lorcana/LorcanaSetPage'
import { LORCANA_SORTS, MARKET_FILTERS } from '@/data/card-sorts'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { usdPhpRateQuery } from '@/lib/catalogue/exchange-rates/rate-queries'
import { lorcanaSetCardsQuery } from '@/lib/catalogue/lorcana/lorcana-queries'

/**
 * These keys add to the parent route's `q` and `listSort`. `sort` and `market` hold one choice
 * each, while a comma list lets one key hold several, as in `ink=Amber,Ruby`.
 */
const validateSearch = lenientSearch({
  sort: lenient.oneOf(LORCANA_SORTS),
  market: lenient.oneOf(MARKET_FILTERS),
  rarity: lenient.commaList(),
  supertype: lenient.commaList(),
  ink: lenient.commaList(),
  subtype: lenient.commaList(),
  variant: lenient.commaList(),
  from: lenient.text(1000),
})

export const Route = createFileRoute('/lorcana-db/sets/$expansionId')({
  validateSearch,
  // Prefetches don't reject, so a failed rate doesn't stop the set from rendering.
  loader: ({ context: { queryClient }, params }) =>
    prefetchOnServer(() => [
      queryClient.prefetchQuery(lorcanaSetCardsQuery(params.expansionId)),
      queryClient.prefetchQuery(usdPhpRateQuery()),
    ]),
  head: ({ params: { expansionId } }) =>
    catalogueHead({
      title: `Lorcana ${expansionId} | Holvane`,
      description: `Browse Disney Lorcana cards in ${expansionId} with PHP-converted external market references.`,
    }),
  component: () => (
    <PageOrNotFound>
      <LorcanaSetPage />
    </PageOrNotFound>
  ),
  // Errors that `isModuleError` recognises get a screen for refreshing, and the rest get one for
  // trying again. Both share one title, so the visitor reads the same message either way.
  errorComponent: (props) => {
    const title = 'Unable to load cards for this set.'
    if (isModuleError(props.error)) return <RefreshScreen {...props} title={title} />
    return <RetryScreen {...props} title={title} unknown="Unknown" />
  },
  notFoundComponent: () => <NotFoundLine>Lorcana set not found.</NotFoundLine>,
})
