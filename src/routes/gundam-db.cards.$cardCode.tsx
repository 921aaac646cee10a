/*
 * Serves one Gundam card by its code. The loader asks for the card and the exchange rate side by
 * side, and a failed prefetch doesn't reject, so the page can still render.
 */
import { createFileRoute } from '@tanstack/react-router'
import { GundamCardDetailPage } from '@/components/catalogue/gundam/GundamCardDetailPage'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { gundamRateQuery } from '@/lib/catalogue/exchange-rates/rate-queries'
import { gundamHead } from '@/lib/catalogue/gundam/gundam-head'
import { gundamCardQuery } from '@/lib/catalogue/gundam/gundam-queries'

/**
 * These keys add to `tab`, `q` and `searchQ`, which the parent `/gundam-db` route validates.
 */
const validateSearch = strictSearch({ from: strict.text({ max: 1000 }), priceId: strict.text() })

export const Route = createFileRoute('/gundam-db/cards/$cardCode')({
  validateSearch,
  // What is fetched depends on `cardCode` alone; `from` and `priceId` reach neither query.
  loader: ({ context: { queryClient }, params }) =>
    prefetchOnServer(() => [
      queryClient.prefetchQuery(gundamCardQuery(params.cardCode)),
      queryClient.prefetchQuery(gundamRateQuery()),
    ]),
  head: gundamHead,
  component: GundamCardDetailPage,
})
