import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { lookUpCard } from '@/lib/decks/lookup/look-up-card.server'
import { cardApiBase } from '@/lib/providers/card-api/card-api-values.server'

const lookupSchema = z
  .object({
    query: z.string().trim().max(120).optional(),
    cardCode: z.string().trim().max(40).optional(),
    setNumber: z.string().trim().max(20).optional(),
  })
  .refine(({ query, cardCode }) => query || cardCode, 'query or cardCode is required')

/** Asks the public card API for one code. */
export const searchOnePieceCards = createServerFn({ method: 'POST' })
  .validator(lookupSchema)
  .handler(({ data }) => lookUpCard(data))

/** Where that API is, for the audits that ask it from the browser. */
export const getCardApiBase = createServerFn({ method: 'GET' }).handler(() => cardApiBase())
