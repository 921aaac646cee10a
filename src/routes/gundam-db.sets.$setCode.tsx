/*
 * Serves one Gundam set. The loader asks for the set's cards and the exchange rate together, and
 * the filters in the URL reach neither query, so the same list is requested whatever sort or
 * filter is chosen.
 */
import { createFileRoute } from '@tanstack/react-router'
import { GundamSetDetailPage } from '@/components/catalogue/gundam/GundamSetDetailPage'
import { GUNDAM_SORTS, MARKET_FILTERS } from '@/data/card-sorts'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { gundamRateQuery } from '@/lib/catalogue/exchange-rates/rate-queries'
import { gundamSetCardsQuery } from '@/lib/catalogue/gundam/gundam-queries'

/**
 * These keys add to the ones the parent route validates. Market and sort choices come from the
 * shared lists in `card-sorts`, while the `parallel` choices are set here.
 */
const validateSearch = strictSearch({
  market: strict.oneOf(MARKET_FILTERS),
  parallel: strict.oneOf(['all', 'parallel', 'non-parallel']),
  rarity: strict.text({ max: 500 }),
  sort: strict.oneOf(GUNDAM_SORTS),
})

export const Route = createFileRoute('/gundam-db/sets/$setCode')({
  validateSearch,
  loader: ({ context: { queryClient }, params }) =>
    prefetchOnServer(() => [
      queryClient.prefetchQuery(gundamSetCardsQuery(params.setCode)),
      queryClient.prefetchQuery(gundamRateQuery()),
    ]),
  // The head is built from the path alone, so it doesn't depend on the card query: `ST01` gives
  // the title 'Gundam Set ST01 | Holvane'.
  head: ({ params: { setCode } }) =>
    catalogueHead({
      title: `Gundam Set ${setCode} | Holvane`,
      description: `Browse Gundam cards in set ${setCode} with external Yuyutei market reference prices.`,
    }),
  component: GundamSetDetailPage,
})
