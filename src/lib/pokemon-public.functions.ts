import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { fetchPricedVariants } from '@/lib/catalogue/pokemon/pokemon-variants.server'

/** The prints of a card of our own catalogue that have an outside price. */
export const listPokemonVariantsForCard = createServerFn({ method: 'GET' })
  .validator(z.object({ cardId: z.string().min(1).max(160) }))
  .handler(async ({ data }) => ({ variants: await fetchPricedVariants(data.cardId) }))
