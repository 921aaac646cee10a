/*
 * Serves the detail page of one Pokémon card, found by the `$scrydexId` path segment. The loader
 * prefetches a single query built from that id, and the head text is built from the id as well,
 * without reading the card itself. `from` is validated here but takes no part in the query.
 */
import { createFileRoute } from '@tanstack/react-router'
import { RefreshScreen } from '@/components/catalogue/card-database/RouteScreens'
import { PokemonCardDetailPage } from '@/components/catalogue/pokemon/PokemonCardDetailPage'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { pokemonCardQuery } from '@/lib/catalogue/pokemon/pokemon-queries'

const validateSearch = strictSearch({ from: strict.text({ max: 1000 }) })

export const Route = createFileRoute('/pokemon-db/card/$scrydexId')({
  validateSearch,
  loader: ({ context: { queryClient }, params }) =>
    prefetchOnServer(() => [queryClient.prefetchQuery(pokemonCardQuery(params.scrydexId))]),
  head: ({ params: { scrydexId } }) =>
    catalogueHead({
      title: `Pokémon Card ${scrydexId} | Holvane`,
      description: `External market reference prices and recent price history for Pokémon card ${scrydexId}.`,
    }),
  component: PokemonCardDetailPage,
  // The spread passes on the router's own error props, and the values after it replace any with
  // the same name.
  errorComponent: (props) => (
    <RefreshScreen
      {...props}
      title="Unable to load this card page"
      text="Something went wrong loading this card. Please try again, or head back to the Pokémon DB."
      updateText="A newer version of Holvane is available. Refresh to load the latest card page."
      link={{ to: '/pokemon-db', label: 'Back to Pokémon DB' }}
    />
  ),
})
