import { z } from 'zod'
import { REFERENCE_GAMES } from './market-reference'

export const referenceRequest = z.object({
  game: z.enum(REFERENCE_GAMES),
  cardId: z.string().min(1).max(160),
  /** The print that is meant; what it looks like differs by game, and Riftbound has none. Providers may name none. */
  variantKey: z
    .string()
    .max(64)
    .nullish()
    .transform((key) => key?.trim() || null),
})

export type ReferenceRequest = z.input<typeof referenceRequest>
