/*
 * Serves one Pokémon set page, keyed by `$expansionId`. The loader starts two prefetches side by
 * side: the set itself, and its cards as an infinite query, which loads page by page. The filter
 * and sort values are validated but are not passed to either query, so they do not change what is
 * prefetched.
 */
import { createFileRoute } from '@tanstack/react-router'
import { RetryScreen } from '@/components/catalogue/card-database/RouteScreens'
import { PokemonSetPage } from '@/components/catalogue/pokemon/PokemonSetPage'
import { MARKET_FILTERS, POKEMON_SORTS } from '@/data/card-sorts'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { pokemonSetCardsQuery, pokemonSetQuery } from '@/lib/catalogue/pokemon/pokemon-queries'

const validateSearch = strictSearch({
  market: strict.oneOf(MARKET_FILTERS),
  rarity: strict.text({ max: 500 }),
  sort: strict.oneOf(POKEMON_SORTS),
})

export const Route = createFileRoute('/pokemon-db/sets/$expansionId')({
  validateSearch,
  // The card list needs the infinite kind of prefetch, as its cache entry holds a list of pages
  // rather than one result.
  loader: ({ context: { queryClient }, params: { expansionId } }) =>
    prefetchOnServer(() => [
      queryClient.prefetchQuery(pokemonSetQuery(expansionId)),
      queryClient.prefetchInfiniteQuery(pokemonSetCardsQuery(expansionId)),
    ]),
  head: ({ params: { expansionId } }) =>
    catalogueHead({
      title: `Pokémon Set ${expansionId} | Holvane`,
      description: `Browse Pokémon cards in set ${expansionId} with external market reference prices.`,
    }),
  component: PokemonSetPage,
  errorComponent: (props) => <RetryScreen {...props} title="Unable to load cards for this set." />,
})
