/*
 * Checks the inputs of the price tracker's functions and fills in defaults, so the output types
 * have values for fields a caller left out.
 */
import { z } from 'zod'

const dryRun = z.boolean().default(false)
/**
 * Both bounds are allowed, so `whole(1, 30)` accepts 1 and 30 but not 2.5.
 */
const whole = (least: number, most: number) => z.number().int().min(least).max(most)

export const MOST_CARDS_PER_SYNC = 100

export const probeInput = z.object({
  path: z.string().min(1).max(300),
  queryString: z.string().max(1000).default(''),
})

/**
 * `prefault` sends `{}` through the schema if there is no input, which gives a limit of 200.
 */
export const cardListInput = z
  .object({
    providerSetId: z.string().optional(),
    search: z.string().optional(),
    limit: whole(1, 500).default(200),
  })
  .prefault({})

export const catalogueInput = z.object({ dryRun }).prefault({})

export const setCardsInput = z.object({
  setId: z.string().min(1).max(120),
  limit: whole(1, MOST_CARDS_PER_SYNC).default(10),
  offset: whole(0, 10_000).default(0),
  fetchAllInSet: z.boolean().default(false),
  dryRun,
})

export const cardInput = z.object({ providerCardId: z.string().min(1).max(160), dryRun })
export const historyInput = cardInput.extend({ days: whole(1, 30).default(3) })

export type SetCardsInput = z.output<typeof setCardsInput>
export type CardInput = z.output<typeof cardInput>
