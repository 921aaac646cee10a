/*
 * Connects `/pokemon/card/$cardId` to the card hub page, with head tags supplied by an imported
 * function.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PokemonCardHubPage } from '@/components/catalogue/card-hub/PokemonCardHubPage'
import { pokemonCardHubHead } from '@/lib/catalogue/cards/card-heads'

export const Route = createFileRoute('/pokemon/card/$cardId')({
  head: pokemonCardHubHead,
  component: PokemonCardHubPage,
})
