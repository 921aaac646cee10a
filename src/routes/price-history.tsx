/*
 * Connects `/price-history` to a search over past verified sales. The search terms live in the
 * URL, so a filtered view can be linked to. The route has no loader, so nothing is fetched ahead
 * of the page here.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PriceHistoryPage } from '@/components/catalogue/price-pages/PriceHistoryPage'
import { strict, strictSearch } from '@/lib/app/router/strict-search'

export const Route = createFileRoute('/price-history')({
  validateSearch: strictSearch({
    q: strict.text(),
    game: strict.text(),
    category: strict.text(),
    set: strict.text(),
    num: strict.text(),
    lang: strict.text(),
  }),
  // The tags are fixed and do not reflect the current filters.
  head: () => ({
    meta: [
      { title: 'Price History — Verified Sales — Holvane' },
      {
        name: 'description',
        content: 'Search past verified Holvane transactions for TCG cards and sealed products.',
      },
      { property: 'og:title', content: 'Price History — Verified Sales' },
      {
        property: 'og:description',
        content: 'Search past verified deals: card name, game, set, card number, language.',
      },
    ],
  }),
  component: PriceHistoryPage,
})
