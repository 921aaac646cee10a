/*
 * Validates the input of the pre-grade requests and derives the input types from the same schemas.
 * Small schemas for images, fractions and guides are combined into one schema per request. The
 * types are `z.output`, so they describe the data after defaults are filled in: `tier` and the
 * flag lists are present even if the sender left them out.
 */
import { z } from 'zod'
import { CONFIDENCE_LEVELS } from './answer-values'
import { ADVANCED_SLOTS, CARD_SIDES, type CloseupSlot } from './card-sides'
import {
  ACCURACY_OPTIONS,
  FALSE_POSITIVE_FLAGS,
  MAX_NOTES_LENGTH,
  MISSED_FLAGS,
  REVIEW_STATUSES,
} from './scans/feedback'
import { MAX_THUMBNAIL_LENGTH } from './scans/scan-record'

/**
 * Shared by the three checks below, so an image that is too long gives this message too.
 */
const NO_IMAGE = 'Must be a base64 image data URL'

/**
 * `length` counts characters of the data URL, not bytes of the image. Base64 turns 3 bytes into 4
 * characters, so 6,000,000 characters hold about 4.5 MB.
 */
const imageOfAtMost = (length: number) =>
  z
    .string()
    .min(30, NO_IMAGE)
    .max(length, NO_IMAGE)
    .regex(/^data:image\/(png|jpe?g|webp);base64,/i, NO_IMAGE)

const dataUrlSchema = imageOfAtMost(6_000_000)
const thumbDataUrlSchema = imageOfAtMost(MAX_THUMBNAIL_LENGTH)

/**
 * A share of the width or height, which doesn't depend on the photo's pixel size. Values outside 0
 * to 1 are rejected, not clamped.
 */
const fraction = z.number().min(0).max(1)
const boundaryBoxSchema = z.object({ x: fraction, y: fraction, w: fraction, h: fraction })
const sidesSchema = z.object({ t: fraction, r: fraction, b: fraction, l: fraction })
const guidesSchema = z.object({ outer: sidesSchema, inner: sidesSchema })
const guidesPerSide = z.object({ front: guidesSchema.nullish(), back: guidesSchema.nullish() })

const cornerPhoto = dataUrlSchema.optional()
/**
 * Built from the slots, so a new slot is accepted without a change here. `Object.fromEntries`
 * loses the key names, which the cast restores for the type.
 */
const cornerPhotos = Object.fromEntries(ADVANCED_SLOTS.map(({ key }) => [key, cornerPhoto])) as Record<
  CloseupSlot['key'],
  typeof cornerPhoto
>
const photoList = z.array(dataUrlSchema).max(4).optional()

export const detectInputSchema = z.object({ frontDataUrl: dataUrlSchema, backDataUrl: dataUrlSchema })

/**
 * Beyond the two photos, each field is optional or has a default, so the photos alone make a valid
 * 'basic' request.
 */
export const analyzeInputSchema = detectInputSchema.extend({
  /** Id for the saved scan. A retry sends the same id, and gets the result of the first attempt. */
  id: z.guid().optional(),
  tier: z.enum(['basic', 'advanced']).default('basic'),
  thumbDataUrl: thumbDataUrlSchema.optional(),
  advanced: z.object({ ...cornerPhotos, edges: photoList, surface: photoList }).optional(),
  /** The lines that the user confirmed. They are in photo space, like `aiGuides` and the bounds. */
  confirmedGuides: guidesPerSide.optional(),
  /** The confirmed lines in card space. */
  calibratedGuides: guidesPerSide.optional(),
  aiGuides: guidesPerSide.optional(),
  detectedCardBounds: z
    .object({
      frontBox: boundaryBoxSchema.nullish(),
      backBox: boundaryBoxSchema.nullish(),
      boundaryConfidence: z.enum(CONFIDENCE_LEVELS).optional(),
    })
    .optional(),
})

export const deleteScanSchema = z.object({ id: z.guid() })
export const scanIdSchema = z.object({ scanId: z.guid() })

/**
 * Each list may have as many entries as there are flags to choose from, and a missing list becomes
 * an empty one.
 */
export const feedbackInputSchema = scanIdSchema.extend({
  id: z.guid().optional(),
  accuracy: z.enum(ACCURACY_OPTIONS),
  missedFlags: z.array(z.enum(MISSED_FLAGS)).max(MISSED_FLAGS.length).default([]),
  falsePositiveFlags: z.array(z.enum(FALSE_POSITIVE_FLAGS)).max(FALSE_POSITIVE_FLAGS.length).default([]),
  notes: z.string().max(MAX_NOTES_LENGTH).optional(),
})

/**
 * Null is a value of its own here and clears the status, so leaving the field out is an error.
 */
export const reviewStatusSchema = scanIdSchema.extend({ status: z.enum(REVIEW_STATUSES).nullable() })

export const refinementInputSchema = scanIdSchema.extend({ side: z.enum(CARD_SIDES), guides: guidesSchema })

export type DetectInput = z.output<typeof detectInputSchema>
export type AnalyzeInput = z.output<typeof analyzeInputSchema>
export type FeedbackInput = z.output<typeof feedbackInputSchema>
export type ReviewStatusInput = z.output<typeof reviewStatusSchema>
export type RefinementInput = z.output<typeof refinementInputSchema>
