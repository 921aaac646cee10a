/*
 * Serves the card database hub. Before it renders, the loader makes sure the Gundam, Riftbound and
 * Lorcana checks are in the query cache, where answers already held are used again.
 */
import { CancelledError } from '@tanstack/react-query'
import { createFileRoute } from '@tanstack/react-router'
import { CardDatabaseHub } from '@/components/catalogue/card-database/CardDatabaseHub'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import {
  gundamHasDataQueryOptions,
  lorcanaHasDataQueryOptions,
  riftboundHasDataQueryOptions,
} from '@/lib/catalogue/card-database/has-data-queries'

export const Route = createFileRoute('/card-database')({
  head: () =>
    catalogueHead({
      title: 'Check TCG Prices in PHP — Card Database | Holvane',
      description:
        'Search Pokémon, One Piece, Gundam and Riftbound cards. See PHP-converted market references, verified sales, and live Holvane listings before you buy or sell.',
      share: {
        title: 'Check TCG Prices in PHP | Holvane',
        description:
          'PHP-converted market references and verified sales for Pokémon, One Piece, Gundam and more.',
      },
      canonical: '/card-database',
    }),
  component: CardDatabaseHub,
  // The loader waits for the checks in the browser as well as on the server.
  loader: async ({ context: { queryClient } }) => {
    const checks = [gundamHasDataQueryOptions, riftboundHasDataQueryOptions, lorcanaHasDataQueryOptions]
    // `ensureQueryData` rejects when a read fails, unlike `prefetchQuery`, so a cancelled read has
    // to be caught here. `Promise.all` settles on the first rejection, so that one error decides
    // whether the route loads or fails.
    await Promise.all(checks.map((check) => queryClient.ensureQueryData(check))).catch((error) => {
      // The backend took too long, so the server has left these reads to the browser (see `limitReads`).
      if (!(error instanceof CancelledError)) throw error
    })
  },
})
