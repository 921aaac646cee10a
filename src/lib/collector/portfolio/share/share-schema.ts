/*
 * Validates what clients send to save, switch or open a share, and fills in defaults for omitted
 * fields.
 */
import { z } from 'zod'
import { DEFAULT_SETTINGS, SHARE_LIMITS, type ShareSettings } from './share-settings'

/**
 * Derived from the defaults, so a setting added there is accepted here as well. The cast is needed
 * because Object.keys returns plain strings.
 */
const flags = Object.keys(DEFAULT_SETTINGS) as (keyof ShareSettings)[]

const SettingsSchema = z.record(z.enum(flags), z.boolean())

/**
 * A missing text becomes null, and one that is too long is refused, not cut.
 */
const optionalText = (length: number) => z.string().max(length).nullable().default(null)

export const ShareInput = z.object({
  mode: z.enum(['showcase', 'sellout']).default('sellout'),
  title: optionalText(SHARE_LIMITS.title),
  sellerNote: optionalText(SHARE_LIMITS.sellerNote),
  askingPricePhp: z.number().min(0).max(1_000_000_000).nullable().default(null),
  sellIndividually: z.boolean().default(true),
  sellAsBundle: z.boolean().default(true),
  contactEnabled: z.boolean().default(false),
  contactNote: optionalText(SHARE_LIMITS.contactNote),
  settings: SettingsSchema.default(DEFAULT_SETTINGS),
  includedGames: z.array(z.string().min(1).max(40)).max(100).nullish(),
  excludedItemIds: z.array(z.string().min(1).max(80)).max(20_000).default([]),
  /** The version that the form started from. A newer one isn't overwritten. */
  updatedAt: z.string().max(40).optional(),
})

export const ShareActiveInput = z.object({ isActive: z.boolean() })

/**
 * The range has room for the 24 characters of a generated token.
 */
export const ShareTokenInput = z.object({ token: z.string().min(8).max(64) })
