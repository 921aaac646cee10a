/*
 * Defines the zod schemas for the input of the sync controls, built from shared pieces so that
 * lanes, dry runs and limits follow the same rules throughout.
 */
import { z } from 'zod'
import { CATALOG_INTERVAL, INTERVAL, LANE, PRICE_INTERVAL, SET_LANE } from '@/lib/sync-automation-shared'

const lane = z.enum(LANE).default('priority')
const dryRun = z.boolean().default(false)
/**
 * Accepts whole numbers from 1 to `most`, both included. Zero is rejected, so a limit can't serve
 * as an off switch.
 */
const upTo = (most: number) => z.number().int().min(1).max(most).optional()

/**
 * `prefault` replaces a missing input before parsing, so the inner defaults still apply: undefined
 * becomes `{ lane: 'priority' }`.
 */
export const laneInput = z.object({ lane }).prefault({})
export const laneRunInput = z.object({ lane, dryRun }).prefault({})
export const runInput = z.object({ dryRun }).prefault({})
export const setInput = z.object({ expansionId: z.string().min(1).max(120) })
export const setLaneInput = setInput.extend({ lane: z.enum(SET_LANE) })
export const pinInput = setInput.extend({ pinned: z.boolean() })

export const laneSettingsInput = z.object({
  lane,
  interval: z.enum(INTERVAL).optional(),
  maxCardsPerRun: upTo(1000),
  maxRequestsPerRun: upTo(50),
  dailyRequestCap: upTo(1000),
  emergencyPaused: z.boolean().optional(),
})

export const riftboundSettingsInput = z.object({
  priceInterval: z.enum(PRICE_INTERVAL).optional(),
  catalogInterval: z.enum(CATALOG_INTERVAL).optional(),
  maxCardsPerRun: upTo(500),
  maxRequestsPerRun: upTo(30),
  dailyRequestCap: upTo(500),
  emergencyPaused: z.boolean().optional(),
  includeLatestSets: z.boolean().optional(),
})
