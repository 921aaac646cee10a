/*
 * Shows confirmed sale prices for the card named by the game and slug. Both segments and the
 * validated search go to `marketSalesQuery`, which the server waits for before it renders.
 */
import { createFileRoute } from '@tanstack/react-router'
import { MarketPage } from '@/components/discovery/market/MarketPage'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { marketSalesQuery } from '@/lib/discovery/market/market-queries'

const readMarketSearch = strictSearch({
  title: strict.text(),
  set: strict.text(),
  num: strict.text(),
  lang: strict.text(),
  category: strict.text(),
  card: strict.text(),
  print: strict.text(),
})

export const Route = createFileRoute('/market/$game/$slug')({
  validateSearch: readMarketSearch,
  // The query takes the whole search, so a change to any value has to reach the loader.
  loaderDeps: ({ search }) => search,
  // Only the server waits: a browser shows the placeholder.
  loader: async ({ context: { queryClient }, params: { game, slug }, deps }) => {
    // `prefetchQuery` doesn't reject, so a failed read still lets the page render.
    if (typeof window === 'undefined') await queryClient.prefetchQuery(marketSalesQuery(game, slug, deps))
  },
  // The game is upper-cased for display: `mtg` gives 'Verified Market Prices — MTG — Holvane'.
  head: ({ params }) => ({
    meta: [
      { title: `Verified Market Prices — ${params.game.toUpperCase()} — Holvane` },
      {
        name: 'description',
        content: 'Verified Philippine market prices based only on confirmed Holvane transactions.',
      },
    ],
  }),
  component: MarketPage,
})
