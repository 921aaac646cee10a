/*
 * Serves Lorcana catalogue data through server functions: the sets, the cards of a set, one card's
 * detail and a search. Where a function takes input, its handler runs only after the validator has
 * accepted the data.
 */
import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { countCards } from '@/lib/catalogue/card-database/count-cards.server'
import { printedCardRequest, printedSetRequest } from '@/lib/catalogue/card-database/printing-requests'
import { fetchPrintedSets } from '@/lib/catalogue/card-database/printings.server'
import {
  buildLorcanaPublicExpansion,
  fetchLorcanaCardDetail,
} from '@/lib/catalogue/lorcana/lorcana-cards.server'
import { findLorcanaPrints } from '@/lib/catalogue/lorcana/search-lorcana-cards.server'

export const listLorcanaSets = createServerFn({ method: 'GET' }).handler(() => fetchPrintedSets('lorcana'))

export const listLorcanaCardsByExpansion = createServerFn({ method: 'POST' })
  .validator(printedSetRequest)
  .handler(({ data }) => buildLorcanaPublicExpansion(data.expansionId, data.limit))

export const getLorcanaCardDetail = createServerFn({ method: 'POST' })
  .validator(printedCardRequest)
  .handler(({ data }) => fetchLorcanaCardDetail(data.scrydexId, data.variant))

/**
 * A limit left out becomes 16. One outside 1 to 50 is rejected, not cut down: 51 is an error, as
 * is an empty query.
 */
export const searchLorcanaCards = createServerFn({ method: 'POST' })
  .validator(z.object({ query: z.string().min(1).max(120), limit: z.int().min(1).max(50).default(16) }))
  .handler(async ({ data }) => ({ cards: await findLorcanaPrints(data.query, data.limit) }))

/**
 * Reduces the count to yes or no: 0 gives false, 1 gives true.
 */
export const getLorcanaHasPublicData = createServerFn({ method: 'GET' }).handler(async () => ({
  hasData: (await countCards('lorcana_scrydex_cards')) > 0,
}))
