/*
 * Serves one One Piece set page, keyed by the `$setCode` path segment. The loader asks for two
 * independent things together, the set's cards and an exchange rate, and puts both in the query
 * client. Sort and filter values are validated but do not reach the loader, so changing them does
 * not change what is prefetched.
 */
import { createFileRoute } from '@tanstack/react-router'
import { RetryScreen } from '@/components/catalogue/card-database/RouteScreens'
import { OnePieceSetPage } from '@/components/catalogue/one-piece/OnePieceSetPage'
import { DOZAD_SORTS, MARKET_FILTERS } from '@/data/card-sorts'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { yuyuteiRateQuery } from '@/lib/catalogue/exchange-rates/rate-queries'
import { dozadSetCardsQuery } from '@/lib/catalogue/one-piece/one-piece-queries'

const validateSearch = lenientSearch({
  q: lenient.truncateText(120),
  sort: lenient.oneOf(DOZAD_SORTS),
  market: lenient.oneOf(MARKET_FILTERS),
  rarity: lenient.commaList(),
})

export const Route = createFileRoute('/one-piece-db/sets/$setCode')({
  validateSearch,
  loader: ({ context: { queryClient }, params }) =>
    prefetchOnServer(() => [
      queryClient.prefetchQuery(dozadSetCardsQuery(params.setCode)),
      queryClient.prefetchQuery(yuyuteiRateQuery()),
    ]),
  head: ({ params: { setCode } }) =>
    catalogueHead({
      title: `One Piece Set ${setCode} | Holvane`,
      description: `Browse One Piece cards in set ${setCode} with external market reference prices.`,
    }),
  component: OnePieceSetPage,
  // `title` comes after the spread, so it wins over a `title` in the props.
  errorComponent: (props) => <RetryScreen {...props} title="Unable to load this set." />,
})
