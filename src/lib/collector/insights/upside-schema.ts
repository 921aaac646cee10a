/*
 * Validates what clients send to read, generate or change grading upside lists. The allowed
 * choices come from the settings module, so a new choice there is accepted here too.
 */
import { z } from 'zod'
import {
  LOW_CONFIDENCE_VISIBILITIES,
  RANKING_METHODS,
  SCOPES,
  UPSIDE_CATEGORIES,
  VISIBILITIES,
} from './upside-settings'

const pesos = (max: number) => z.number().min(0).max(max)

/**
 * Each field may be missing, which leaves its saved value alone. A category sent as null becomes
 * undefined and so changes nothing.
 */
const ThresholdsSchema = z
  .object({
    min_raw_price_php: pesos(10_000_000),
    max_raw_price_php: pesos(10_000_000).nullable(),
    min_psa10_price_php: pesos(100_000_000),
    min_net_upside_php: pesos(100_000_000),
    max_public_results: z.int().min(1).max(50),
    ranking_method: z.enum(RANKING_METHODS),
    low_confidence_visibility: z.enum(LOW_CONFIDENCE_VISIBILITIES),
  })
  .partial()
  .nullish()
  .transform((thresholds) => thresholds ?? undefined)

/** Drops all other keys, so that a client can't set `published_run_id`. */
const EditableSchema = z
  .object({
    visibility: z.enum(VISIBILITIES),
    scope: z.enum(SCOPES),
    stale_threshold_days: z.int().min(1).max(365),
    premium: ThresholdsSchema,
    hidden: ThresholdsSchema,
  })
  .partial()

export type SettingsPatch = z.output<typeof EditableSchema>

/**
 * Throws if a value is out of range; no input at all gives an empty patch.
 */
export const toEditableGradingUpsideSettingsPayload = (input?: SettingsPatch): SettingsPatch =>
  EditableSchema.parse(input ?? {})

/**
 * `prefault` feeds an empty object through the schema, so a call without input still gets the
 * category 'premium'.
 */
export const CategoryParam = z.object({ category: z.enum(UPSIDE_CATEGORIES).default('premium') }).prefault({})

export const CategorySelector = z
  .object({ category: z.enum([...UPSIDE_CATEGORIES, 'both']).default('both') })
  .prefault({})
