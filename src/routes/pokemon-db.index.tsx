import { createFileRoute } from '@tanstack/react-router'
import { PokemonDbPage } from '@/components/catalogue/pokemon/PokemonDbPage'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'

export const Route = createFileRoute('/pokemon-db/')({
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
