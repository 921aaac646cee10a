/*
 * Serves the Pokémon database hub and prefetches the set list that matches the search values
 * validated by the parent route. Those values are first reduced to loader deps, which then pick
 * the query.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PokemonDbPage } from '@/components/catalogue/pokemon/PokemonDbPage'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'
import { pokemonSetsQuery } from '@/lib/catalogue/pokemon/pokemon-queries'

export const Route = createFileRoute('/pokemon-db/')({
  // With `q` as ' base ' and no `showAll`, the deps hold search 'base' and showAll false.
  // `language` passes through unchanged, because an empty and a missing value differ in meaning.
  loaderDeps: ({ search: { tab, q = '', language, showAll } }) => ({
    isSearch: tab === 'search',
    sets: { search: q.trim(), language, showAll: Boolean(showAll) },
  }),
  loader: ({ context: { queryClient }, deps: { isSearch, sets } }) =>
    prefetchOnServer(() => (isSearch ? [] : [queryClient.prefetchInfiniteQuery(pokemonSetsQuery(sets))])),
  head: () =>
    catalogueHead({
      title: 'Pokémon Card Database | Holvane',
      description:
        'Browse Pokémon sets, search cards, and view external market reference prices synced to Holvane.',
      share: { description: 'Browse Pokémon sets, search cards, and view external market reference prices.' },
      canonical: '/pokemon-db',
    }),
  component: PokemonDbPage,
})
