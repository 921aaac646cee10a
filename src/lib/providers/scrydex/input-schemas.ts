/*
 * Defines and limits the input that Scrydex admin actions accept, and derives the types of the
 * parsed values from the same schemas. Small shared pieces are extended into the variants for
 * single pages, batches, filters and raw requests, so a change to a shared piece reaches every
 * schema built on it.
 */
import { z } from 'zod'

export const providerId = z.string().min(1).max(120, 'An id has at most 120 characters')
export const dryRun = z.boolean().default(false)

/**
 * `prefault` parses the `{}` like real input, so leaving out the whole input still gives `dryRun:
 * false`.
 */
export const catalogueInput = z.object({ dryRun }).prefault({})
export const cardInput = z.object({ scrydexId: providerId, dryRun })
export const expansionInput = z.object({ expansionId: providerId })

/**
 * `page` has no default, so an omitted page stays distinguishable from a request for page 1. The
 * default size of 50 isn't checked against `largestPage`, which should therefore be at least 50.
 */
const onePage = (largestPage: number) =>
  expansionInput.extend({
    page: z.int().min(1).max(2000).optional(),
    pageSize: z.int().min(1).max(largestPage).default(50),
    dryRun,
  })

export const pageInput = (largestPage: number) =>
  onePage(largestPage).extend({ restart: z.boolean().default(false) })
/**
 * The output type is taken after parsing, so fields with a default are always present in it.
 */
export type PageInput = z.output<ReturnType<typeof pageInput>>

export const pokemonPageInput = onePage(100).extend({ limit: z.int().min(1).max(100).optional() })
export type PokemonPageInput = z.output<typeof pokemonPageInput>

const batchInput = z.object({
  kind: z.enum(['cards', 'prices']),
  language: z.string().min(1).max(10).optional(),
  order: z.enum(['newest', 'oldest']).default('newest'),
  includePocket: z.boolean().default(false),
})

export const batchEstimateInput = batchInput.extend({
  maxExpansions: z.int().min(1).max(50).default(5),
  cardLimitPerExpansion: z.int().min(1).max(500).default(100),
})
export type BatchEstimateInput = z.output<typeof batchEstimateInput>

/**
 * A run has tighter limits than an estimate: at most 20 expansions instead of 50, and 200 cards
 * each instead of 500.
 */
export const batchRunInput = batchInput.extend({
  maxExpansions: z.int().min(1).max(20).default(5),
  cardLimitPerExpansion: z.int().min(1).max(200).default(50),
  expansionIds: z.array(z.string().min(1).max(80)).max(20).optional(),
  dryRun,
})
export type BatchRunInput = z.output<typeof batchRunInput>

export const coverageFilters = z
  .object({
    status: z.string().min(1).max(40).optional(),
    language: z.string().min(1).max(10).optional(),
    series: z.string().min(1).max(160).optional(),
    search: z.string().min(1).max(160, 'A search has at most 160 characters').optional(),
    includePocket: z.boolean().default(false),
  })
  .prefault({})
export type CoverageFilters = z.output<typeof coverageFilters>

export const rawTestInput = z.object({
  path: z.string().min(1).max(300, 'A path has at most 300 characters'),
  query: z.record(z.string().min(1).max(100), z.string().max(500)).optional(),
  language: z.enum(['default', 'en', 'ja']).default('default'),
})
export type RawTestInput = z.output<typeof rawTestInput>

/**
 * `expansionId` is optional here although "expansion_cards" needs it; `sampleLorcanaEndpoint`
 * checks that combination.
 */
export const lorcanaRawInput = z.object({
  endpoint: z.enum(['expansions', 'cards', 'cards_with_prices', 'expansion_cards']),
  expansionId: z.string().max(120).optional(),
  pageSize: z.int().min(1).max(100).default(5),
})
export type LorcanaRawInput = z.output<typeof lorcanaRawInput>
