/*
 * Validates the input for adding or deleting a watch; alert limits may be omitted, null or zero,
 * but not negative.
 */
import { z } from 'zod'

export const AddWatchInput = z.object({
  cardCode: z.string().min(1).max(32),
  raritySection: z.string().min(1).max(16).optional(),
  variantIndex: z.int().min(1).max(50).optional(),
  name: z.string().max(200).optional(),
  alertAbovePhp: z.number().min(0).nullish(),
  alertBelowPhp: z.number().min(0).nullish(),
})

export const WatchIdInput = z.object({ id: z.guid() })
