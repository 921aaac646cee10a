/*
 * Connects `/price-check` to the Yuyutei price check page for One Piece cards, with fixed head
 * tags.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PriceCheckPage } from '@/components/catalogue/price-pages/PriceCheckPage'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'

export const Route = createFileRoute('/price-check')({
  // The share texts are shorter than the page's own, and the canonical path carries no search
  // values.
  head: () =>
    catalogueHead({
      title: 'Price Check — One Piece (Yuyutei Reference) | Holvane',
      description:
        'Search One Piece cards and view Yuyutei reference prices with PHP forex equivalent and PH selling guide multipliers.',
      share: {
        title: 'Price Check — One Piece | Holvane',
        description: 'Yuyutei reference prices, PHP forex equivalent, and PH selling guide.',
      },
      canonical: '/price-check',
    }),
  component: PriceCheckPage,
})
