/*
 * Serves price intelligence for one card variant, identified by three path segments together: card
 * code, rarity section and variant index. `readPriceVariant` turns them into the argument of the
 * prefetched query.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PriceIntelligencePage } from '@/components/catalogue/price-pages/PriceIntelligencePage'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { readPriceVariant } from '@/lib/catalogue/price-pages/price-page'
import { priceIntelligenceQuery } from '@/lib/catalogue/price-pages/price-queries'

/**
 * These values are validated for the page and do not affect which query is prefetched.
 */
const validateSearch = lenientSearch({
  from: lenient.text(),
  setCode: lenient.text(),
  setName: lenient.text(),
})

export const Route = createFileRoute('/price/$cardCode/$raritySection/$variantIndex')({
  validateSearch,
  loader: ({ context: { queryClient }, params }) =>
    prefetchOnServer(() => [queryClient.prefetchQuery(priceIntelligenceQuery(readPriceVariant(params)))]),
  // The path segments are used as they come, so OP01-001, SR and 0 give the title `OP01-001 SR #0
  // — Price Intelligence | Holvane`.
  head: ({ params: { cardCode, raritySection, variantIndex } }) =>
    catalogueHead({
      title: `${cardCode} ${raritySection} #${variantIndex} — Price Intelligence | Holvane`,
      description: `Yuyutei price intelligence for ${cardCode} ${raritySection} variant #${variantIndex} — history, ATH/ATL, trend, and PH market context.`,
    }),
  component: PriceIntelligencePage,
})
