import { z } from 'zod'
import { REFERENCE_GAMES } from './market-reference'

export const referenceRequest = z.object({
  game: z.enum(REFERENCE_GAMES),
  cardId: z.string().min(1).max(160),
  /**
   * Key of the requested print, in a format that depends on the game. Riftbound ignores it. It may be blank,
   * since providers don't name every print.
   */
  variantKey: z
    .string()
    .max(64)
    .nullish()
    .transform((key) => key?.trim() || null),
})

export type ReferenceRequest = z.input<typeof referenceRequest>
