/*
 * Defines the checks for input to the catalogue's reads and imports, and derives types from them
 * so that the two can't drift apart. Small shared pieces for language, set id, optional text and
 * web address are combined into the exported objects. Where an object ends in `prefault({})`, a
 * missing input is parsed as {}, so the defaults of its fields still apply.
 */
import { z } from 'zod'

const language = z.enum(['en', 'jp']).default('en')
/**
 * fetchEnglishCards puts its set id into a URL without encoding it, which works for the characters
 * allowed here. A slash would change the path.
 */
const setId = z
  .string()
  .min(1, 'Enter a set id')
  .max(40, 'A set id has at most 40 characters')
  .regex(/^[\w.-]+$/, 'A set id holds only letters, digits, ".", "_" and "-"')
const text = (most: number) => z.string().max(most).optional()
const address = z
  .url({ protocol: /^https?$/ })
  .max(500)
  .optional()

export type CatalogueLanguage = z.output<typeof language>

export const languageSchema = z.object({ language }).prefault({})

export const setIdSchema = z.object({ setId })

const manualCard = z.object({
  id: z.string().min(1).max(80),
  name: z.string().min(1).max(200),
  number: text(20),
  rarity: text(60),
  image: address,
})

export const manualSetSchema = z.object({
  setId,
  setName: z.string().min(1, 'Enter a set name').max(200, 'A set name has at most 200 characters'),
  series: text(120),
  releaseDate: text(20),
  sourceUrl: address,
  cards: z.array(manualCard).max(500).optional(),
})

export type ManualSet = z.output<typeof manualSetSchema>

export const imageCopySchema = z
  .object({
    limit: z.int().min(1).max(50).default(20),
    retryFailed: z.boolean().optional(),
    cardIds: z.array(z.string().min(1).max(40)).max(100).optional(),
  })
  .prefault({})

/**
 * An empty input gives { language: "en", limit: 60 }. The text fields have no minimum length, so
 * "" passes, and findCards treats it as no filter.
 */
export const cardSearchSchema = z
  .object({
    q: text(120),
    setId: text(40),
    rarity: text(60),
    type: text(40),
    supertype: text(40),
    language,
    limit: z.int().min(1).max(100).default(60),
  })
  .prefault({})

export const aliasesSchema = z.object({
  cardId: z.string().min(1).max(80),
  aliases: z.array(z.string().min(1).max(120)).max(20),
})
