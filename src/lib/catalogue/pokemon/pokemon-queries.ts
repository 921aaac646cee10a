import { queryOptions, skipToken } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { listPokemonVariantsForCard } from '@/lib/pokemon-public.functions'
import { sortVariants } from './pokemon-variants'

/** The priced prints of a card of our own catalogue; without a card nothing is asked. */
export const pokemonVariantsQuery = (cardId: string | null) =>
  queryOptions({
    queryKey: ['sell-pokemon-variants', cardId],
    queryFn: cardId ? () => listPokemonVariantsForCard({ data: { cardId } }) : skipToken,
    select: ({ variants }) => sortVariants(variants),
    staleTime: 5 * MINUTE,
  })
