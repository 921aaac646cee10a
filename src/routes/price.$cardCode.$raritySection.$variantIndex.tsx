import { createFileRoute } from '@tanstack/react-router'
import { PriceIntelligencePage } from '@/components/catalogue/price-pages/PriceIntelligencePage'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'

const validateSearch = lenientSearch({
  from: lenient.text(),
  setCode: lenient.text(),
  setName: lenient.text(),
})

export const Route = createFileRoute('/price/$cardCode/$raritySection/$variantIndex')({
  validateSearch,
  head: ({ params: { cardCode, raritySection, variantIndex } }) =>
    catalogueHead({
      title: `${cardCode} ${raritySection} #${variantIndex} — Price Intelligence | Holvane`,
      description: `Yuyutei price intelligence for ${cardCode} ${raritySection} variant #${variantIndex} — history, ATH/ATL, trend, and PH market context.`,
    }),
  component: PriceIntelligencePage,
})
