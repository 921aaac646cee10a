/*
 * Validates requests for a printed set or card; an omitted limit becomes 1500.
 */
import { z } from 'zod'

const id = z.string().min(1).max(120)

export const printedSetRequest = z.object({ expansionId: id, limit: z.int().min(1).max(2000).default(1500) })
export const printedCardRequest = z.object({ scrydexId: id, variant: id.optional() })
