/*
 * Serves the Lorcana hub at `/lorcana-db`. The set list is prefetched without `q` or `listSort`,
 * which the parent route validates, so neither changes what the loader asks for.
 */
import { createFileRoute } from '@tanstack/react-router'
import { LorcanaDbPage } from '@/components/catalogue/lorcana/LorcanaDbPage'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { lorcanaSetsQuery } from '@/lib/catalogue/lorcana/lorcana-queries'

export const Route = createFileRoute('/lorcana-db/')({
  loader: ({ context: { queryClient } }) =>
    prefetchOnServer(() => [queryClient.prefetchQuery(lorcanaSetsQuery())]),
  // The canonical path carries no search values, so a searched or sorted URL still names the plain
  // hub.
  head: () =>
    catalogueHead({
      title: 'Disney Lorcana — Card Database | Holvane',
      description: 'Browse Disney Lorcana sets and cards with PHP-converted external market references.',
      canonical: '/lorcana-db',
    }),
  component: LorcanaDbPage,
})
