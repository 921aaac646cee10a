import { z } from 'zod'
import { REFERENCE_GAMES } from './market-reference'

export const referenceRequest = z.object({
  game: z.enum(REFERENCE_GAMES),
  cardId: z.string().min(1).max(160),
  /**
   * The wanted print. Its format depends on the game, and Riftbound has none. It is blank if the provider
   * names no print.
   */
  variantKey: z
    .string()
    .max(64)
    .nullish()
    .transform((key) => key?.trim() || null),
})

export type ReferenceRequest = z.input<typeof referenceRequest>
