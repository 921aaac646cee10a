/*
 * Serves the archive of sold listings, filtered by text, game and category from the URL. The
 * validated search object passes whole through the loader deps into the query, so a change to one
 * filter leads to a new query.
 */
import { createFileRoute } from '@tanstack/react-router'
import { SoldPage } from '@/components/discovery/market/SoldPage'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { soldArchiveQuery } from '@/lib/discovery/market/market-queries'

const readSoldSearch = strictSearch({ q: strict.text(), game: strict.text(), category: strict.text() })

export const Route = createFileRoute('/sold')({
  validateSearch: readSoldSearch,
  loaderDeps: ({ search }) => search,
  // Only the server waits: a browser shows the placeholders.
  loader: async ({ context: { queryClient }, deps }) => {
    // `window` exists in browsers but not on the server. `prefetchQuery` does not reject, so a
    // failed fetch here does not fail the route.
    if (typeof window === 'undefined') await queryClient.prefetchQuery(soldArchiveQuery(deps))
  },
  head: () => ({
    meta: [
      { title: 'Sold Listings Archive — Holvane' },
      {
        name: 'description',
        content:
          'Browse historical sold prices for Pokémon, One Piece, MTG, Lorcana and other TCG cards and sealed products.',
      },
      { property: 'og:title', content: 'Sold Listings Archive' },
      { property: 'og:description', content: 'Search past sales and final prices across the marketplace.' },
    ],
  }),
  component: SoldPage,
})
