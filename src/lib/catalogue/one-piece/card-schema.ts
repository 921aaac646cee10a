import { z } from 'zod'

export const cardCodeSchema = z.string().trim().min(1).max(40).toUpperCase()

const optionalLabel = (length: number) => z.string().trim().max(length).nullable().default(null)
const optionalText = (length: number) => z.string().max(length).nullable().default(null)
const optionalNumber = (most: number) => z.int().min(0).max(most).nullable().default(null)
const words = z.array(z.string().min(1).max(80)).max(20).default([])

/** A save replaces the whole card, so every missing field gets its default here. */
export const cardSchema = z.object({
  code: cardCodeSchema,
  name: z.string().trim().min(1).max(200),
  set_code: optionalLabel(40),
  type: optionalLabel(40),
  color: optionalLabel(40),
  cost: optionalNumber(20),
  power: optionalNumber(50_000),
  counter: optionalNumber(10_000),
  rarity: optionalLabel(20),
  effect: optionalText(4000),
  trigger_text: optionalText(2000),
  traits: words,
  keywords: words,
  image_url: optionalText(20_000),
  source: z.enum(['ocr', 'manual', 'api_import', 'bandai_starter']).default('manual'),
  approved: z.boolean().default(true),
  /**
   * Removes our own copy of the image. Pages prefer that copy, and would otherwise not show a new picture.
   */
  dropsImageCopy: z.boolean().optional(),
})

export type CardInput = z.input<typeof cardSchema>

export const cardSearchSchema = z.object({
  query: z.string().trim().max(80).optional(),
  limit: z.number().min(1).max(200).default(50),
})
