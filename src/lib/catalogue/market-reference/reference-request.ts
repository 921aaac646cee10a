import { z } from 'zod'
import { REFERENCE_GAMES } from './market-reference'

export const referenceRequest = z.object({
  game: z.enum(REFERENCE_GAMES),
  cardId: z.string().min(1).max(160),
  /** The print that is meant; what it looks like differs by game, and Riftbound has none. */
  variantKey: z.string().min(1).max(64).nullish(),
})

export type ReferenceRequest = z.infer<typeof referenceRequest>
