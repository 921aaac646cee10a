/*
 * Serves one English One Piece set. The loader asks for the set's cards and the USD to PHP rate
 * together, and the filters in the URL reach neither query, so the same list is requested whatever
 * is chosen. Errors and missing sets have their own screens here.
 */
import { createFileRoute } from '@tanstack/react-router'
import { NotFoundLine, PageOrNotFound, RetryScreen } from '@/components/catalogue/card-database/RouteScreens'
import { OpEnSetPage } from '@/components/catalogue/one-piece/OpEnSetPage'
import { MARKET_FILTERS, OP_EN_SORTS } from '@/data/card-sorts'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { usdPhpRateQuery } from '@/lib/catalogue/exchange-rates/rate-queries'
import { opEnSetCardsQuery } from '@/lib/catalogue/one-piece/one-piece-queries'

/**
 * `sort` and `market` take one value from the shared lists in `card-sorts`. The comma lists let
 * one key hold several choices, as in `color=Red,Blue`.
 */
const validateSearch = strictSearch({
  q: strict.text({ max: 120 }),
  sort: strict.oneOf(OP_EN_SORTS),
  market: strict.oneOf(MARKET_FILTERS),
  rarity: strict.commaList(),
  type: strict.commaList(),
  color: strict.commaList(),
  variant: strict.commaList(),
})

export const Route = createFileRoute('/one-piece-db/en/$expansionId')({
  validateSearch,
  // Prefetches don't reject, so a failed rate or card read still lets the route render.
  loader: ({ context: { queryClient }, params }) =>
    prefetchOnServer(() => [
      queryClient.prefetchQuery(opEnSetCardsQuery(params.expansionId)),
      queryClient.prefetchQuery(usdPhpRateQuery()),
    ]),
  // The head needs the path alone: an expansion id of `OP01` gives the title 'One Piece EN OP01 |
  // Holvane'.
  head: ({ params: { expansionId } }) =>
    catalogueHead({
      title: `One Piece EN ${expansionId} | Holvane`,
      description: `Browse English One Piece cards in ${expansionId} with PHP-converted external market references.`,
    }),
  component: () => (
    <PageOrNotFound>
      <OpEnSetPage />
    </PageOrNotFound>
  ),
  errorComponent: (props) => <RetryScreen {...props} title="Unable to load this English set." />,
  // A missing set gets this line, while other failures go to the retry screen above.
  notFoundComponent: () => <NotFoundLine>English set not found.</NotFoundLine>,
})
