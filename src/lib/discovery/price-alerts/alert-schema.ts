/*
 * Validates what callers send to list or replace the alerts of one card variant, and fills in the
 * defaults.
 */
import { z } from 'zod'
import { AlertTypes } from './alert-rule'

const AlertConfig = z.object({
  alert_type: z.enum(AlertTypes),
  currency: z.enum(['PHP', 'JPY']).default('PHP'),
  threshold_amount: z.number().min(0).max(100_000_000, 'A target can be at most 100,000,000.').nullish(),
  move_pct: z.number().min(1).max(500).nullish(),
  enabled: z.boolean().default(true),
})
/**
 * The type before parsing, in which fields with a default may be left out.
 */
export type AlertConfig = z.input<typeof AlertConfig>

export const ListVariantInput = z.object({
  cardCode: z.string().min(1).max(32),
  raritySection: z.string().min(1).max(16),
  variantIndex: z.int().min(1).max(50).default(1),
})

/**
 * An empty list of alerts is valid.
 */
export const UpsertAlertsInput = ListVariantInput.extend({
  watchId: z.guid().nullish(),
  alerts: z.array(AlertConfig).max(20),
})
