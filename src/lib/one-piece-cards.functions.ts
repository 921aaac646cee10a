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

/** Looks up one card code in the public card API. */
export const searchOnePieceCards = createServerFn({ method: 'POST' })
  .validator(lookupSchema)
  .handler(({ data }) => lookUpCard(data))

/** Returns the base URL of the public card API, for the audits that call it from the browser. */
export const getCardApiBase = createServerFn({ method: 'GET' }).handler(() => cardApiBase())
