/*
 * Sets the limits that a coverage scan must meet to be stored, and derives the scan's types from
 * the same schemas. Small schemas for cards, skipped cards and counts are nested in the payload,
 * which `savePayloadSchema` joins with the row's own columns. A changed schema therefore changes
 * both the check and the types, whereas `ScanRow` follows the database.
 */
import { z } from 'zod'
import type { Tables } from '@/lib/backend/database-types'
import { ACCOUNTING_CATEGORIES, OLDER_CATEGORIES } from './accounting'
import { AUTOMATION_STATUSES } from './automation-status'

const count = z.int().min(0)
const text = (maxLength: number) => z.string().max(maxLength)

/**
 * Also accepts the older categories, so entries that still use them parse. `Object.keys` returns
 * plain strings, so the cast is needed to keep the literal types.
 */
export const accountingCategoryEnum = z.enum([
  ...ACCOUNTING_CATEGORIES,
  ...(Object.keys(OLDER_CATEGORIES) as (keyof typeof OLDER_CATEGORIES)[]),
])

/** Maximum length of a card's name. */
export const MAX_NAME_LENGTH = 200
/** Maximum length of a card's code, set, colour and type. */
export const MAX_LABEL_LENGTH = 40

const name = text(MAX_NAME_LENGTH)
const label = text(MAX_LABEL_LENGTH)

/**
 * Overlong texts are rejected, not cut, so they must be shortened before the scan gets here.
 */
export const skippedSchema = z.object({ code: label, name, reason: text(300) })

const accountingEntrySchema = skippedSchema.extend({ category: accountingCategoryEnum })

/**
 * `set` and `color` may be null but must be present; `type` may also be missing.
 */
const cardSchema = z.object({
  code: label,
  name,
  set: label.nullable(),
  color: label.nullable(),
  type: label.nullish(),
  status: z.enum(AUTOMATION_STATUSES),
  families: z.array(text(80)).max(50),
  unknownTimings: z.array(text(40)).max(20),
  reason: text(500),
})

const missingFamilySchema = z.object({ family: text(200), count, samples: z.array(text(200)).max(5) })

const accountingSchema = z.object({
  total: count,
  fully_automated: count,
  partial: count,
  smart_auto: count.optional(),
  supported_keyword: count.optional(),
  choice_required: count,
  unsupported: count,
  no_effect_text: count,
  vanilla_character: count,
  leader_only: count,
  duplicate_print: count,
  filtered_out: count,
  parse_failure: count,
  topNotScannedReasons: z.array(z.object({ reason: text(300), count })).max(100),
})

/**
 * `readScan` fills in `source`, `totalAvailable` and `skipped` if they are missing; without
 * `accounting`, a scan can't count as reconciled.
 */
const payloadSchema = z.object({
  cards: z.array(cardSchema).max(20_000),
  missingFamilies: z.array(missingFamilySchema).max(500),
  totalClauses: count,
  parsedClauses: count,
  unknownClauses: count,
  source: z.enum(['db', 'saved', 'full']).optional(),
  totalAvailable: count.optional(),
  skipped: z.array(skippedSchema).max(20_000).optional(),
  accounting: accountingSchema.optional(),
  preScanAccounting: z.array(accountingEntrySchema).max(20_000).optional(),
})

/**
 * Parsing drops keys that aren't listed here, such as a row's `id`.
 */
export const savePayloadSchema = z.object({
  cards_scanned: count.max(100_000),
  duration_ms: count.max(86_400_000),
  coverage_pct: z.number().min(0).max(100),
  fully_automated: count,
  partial: count,
  manual: count,
  unsupported: count,
  payload: payloadSchema,
})

export type SkippedCard = z.infer<typeof skippedSchema>
export type AccountingEntry = z.infer<typeof accountingEntrySchema>
export type CardScanResult = z.infer<typeof cardSchema>
export type MissingFamily = z.infer<typeof missingFamilySchema>
export type ScanAccounting = z.infer<typeof accountingSchema>
export type CoverageScanPayload = z.infer<typeof payloadSchema>
export type ScanToSave = z.infer<typeof savePayloadSchema>
export type ScanRow = Tables<'dozad_effect_coverage_scans'>
