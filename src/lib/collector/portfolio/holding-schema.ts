/*
 * Validates the input of the portfolio's server functions: adding, changing and identifying
 * holdings, and looking up reference prices. Limits and choices come from the shared holding
 * terms, and the common fields are defined once and spread into each schema.
 */
import { z } from 'zod'
import {
  CONDITION_VALUES,
  MAX_NOTES_LENGTH,
  MAX_QUANTITY,
  PORTFOLIO_GAMES,
  REFERENCE_SOURCES,
} from './holding-terms'

const quantity = z.int().min(1).max(MAX_QUANTITY)
const condition = z.enum(CONDITION_VALUES)
const pesos = z.number().min(0).max(100_000_000).nullish()
const source = z.enum(REFERENCE_SOURCES).nullish()
const optionalText = (length: number) => z.string().max(length).nullish()

/**
 * An empty date is accepted besides an ISO date, so code that stores it has to handle ''.
 */
const purchase = {
  costBasisPhp: pesos,
  acquiredAt: z.union([z.iso.date(), z.literal('')]).nullish(),
  notes: optionalText(MAX_NOTES_LENGTH),
}
const card = { game: z.enum(PORTFOLIO_GAMES), cardCode: z.string().min(1).max(64) }

/**
 * `z.guid` checks only the shape of the id, not the version bits that `z.uuid` requires.
 */
export const HoldingIdInput = z.object({ id: z.guid() })

/** Chosen by the form, so that a request that is sent again stores no second holding. */
const newId = z.guid().optional()

/**
 * Defaults fill in the first variant and condition 'NM'; quantity has no default and must be sent.
 */
export const AddHoldingInput = z.object({
  id: newId,
  cardCode: z.string().min(1).max(32),
  raritySection: z.string().min(1).max(16),
  variantIndex: z.int().min(1).max(50).default(1),
  quantity,
  condition: condition.default('NM'),
  ...purchase,
})

/** A key that is absent keeps its column; null clears it. */
export const UpdateHoldingInput = HoldingIdInput.extend({
  quantity: quantity.nullish(),
  condition: condition.nullish(),
  ...purchase,
})

/**
 * The grading fields are optional whatever `itemType` is, so a 'graded' holding may arrive without
 * a company or grade. Image addresses must use http or https.
 */
export const AddMultiHoldingInput = z.object({
  id: newId,
  ...card,
  cardName: z.string().min(1).max(255),
  setCode: optionalText(64),
  cardNumber: optionalText(64),
  rarity: optionalText(64),
  language: optionalText(32),
  imageUrl: z
    .url({ protocol: /^https?$/ })
    .max(2000)
    .nullish(),
  variantKey: optionalText(128),
  condition: condition.default('NM'),
  quantity,
  ...purchase,
  referencePricePhp: pesos,
  referencePriceSource: source,
  itemType: z.enum(['raw', 'graded']).default('raw'),
  gradingCompany: optionalText(32),
  grade: optionalText(16),
  gradeDesignation: optionalText(32),
  certNumber: optionalText(64),
  gradedReferencePricePhp: pesos,
  gradedReferencePriceSource: source,
})

/**
 * Offers only the purchase data, quantity, condition and reference prices. Other keys, such as the
 * card or its grade, are dropped by the parser.
 */
export const UpdateMultiHoldingInput = UpdateHoldingInput.extend({
  referencePricePhp: pesos,
  gradedReferencePricePhp: pesos,
})

export const RawReferenceInput = z.object({
  ...card,
  rarity: optionalText(64),
  variantKey: optionalText(128),
})

/**
 * Unlike when adding a holding, company and grade are required here.
 */
export const GradedReferenceInput = z.object({
  ...card,
  gradingCompany: z.string().min(1).max(32),
  grade: z.string().min(1).max(16),
  gradeDesignation: optionalText(32),
  variantKey: optionalText(128),
})
