/*
 * Exposes the One Piece catalogue to the client as server functions, which check any input and
 * leave the work to the server modules. The reading ones don't ask for an admin. The two that
 * write run `requireCatalogueAdmin` first, and take the database client from the context it
 * provides.
 */
import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireCatalogueAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import {
  findCards,
  readCard,
  readCards,
  removeCard,
  storeCard,
} from '@/lib/catalogue/one-piece/card-rows.server'
import { cardCodeSchema, cardSchema, cardSearchSchema } from '@/lib/catalogue/one-piece/card-schema'
import { fetchDozadSetCards, fetchDozadSets } from '@/lib/catalogue/one-piece/dozad-sets.server'

export const getCardByCode = createServerFn({ method: 'GET' })
  .validator(z.object({ code: cardCodeSchema }))
  .handler(({ data }) => readCard(data.code))

/**
 * Reads only, but uses POST so that up to 500 codes travel in the body instead of the URL. One
 * code too many rejects the whole call.
 */
export const getCardsByCodes = createServerFn({ method: 'POST' })
  .validator(z.object({ codes: z.array(cardCodeSchema).max(500) }))
  .handler(({ data }) => readCards(data.codes))

export const searchCards = createServerFn({ method: 'POST' })
  .validator(parseInput(cardSearchSchema))
  .handler(({ data }) => findCards(data))

export const listDozadSets = createServerFn({ method: 'GET' }).handler(() => fetchDozadSets())

/**
 * Trimming comes before the length check, so a set code of spaces is rejected. Without `limit` and
 * `offset`, asks for the first 200 cards.
 */
export const listDozadCardsBySet = createServerFn({ method: 'POST' })
  .validator(
    z.object({
      set_code: z.string().trim().min(1).max(40),
      query: z.string().trim().max(80).optional(),
      limit: z.int().min(1).max(2000).default(200),
      offset: z.int().min(0).max(10_000).default(0),
    }),
  )
  .handler(({ data }) => fetchDozadSetCards(data))

export const upsertCard = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(cardSchema))
  .handler(({ data, context }) => storeCard(data, context.supabase, context.userId))

/**
 * Can succeed without deleting anything: `deleteCardDb` checks `isRemoved` in the result and
 * throws if it is false.
 */
export const deleteCard = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(z.object({ code: cardCodeSchema }))
  .handler(({ data, context }) => removeCard(data.code, context.supabase))
