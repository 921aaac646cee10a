import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { countCards } from '@/lib/catalogue/card-database/count-cards.server'
import {
  fetchRiftboundCardDetail,
  fetchRiftboundSetCards,
} from '@/lib/catalogue/riftbound/riftbound-cards.server'
import { fetchRiftboundSet, fetchRiftboundSets } from '@/lib/catalogue/riftbound/riftbound-sets.server'
import { findRiftboundCards } from '@/lib/catalogue/riftbound/search-riftbound-cards.server'

const text = () => z.string().min(1).max(120)

export const getRiftboundHasPublicData = createServerFn({ method: 'GET' }).handler(async () => ({
  hasData: (await countCards('riftbound_scrydex_cards')) > 0,
}))

export const searchRiftboundCards = createServerFn({ method: 'GET' })
  .validator(z.object({ query: z.string().min(1).max(80), limit: z.int().min(1).max(40).default(16) }))
  .handler(async ({ data }) => ({ cards: await findRiftboundCards(data.query, data.limit) }))

export const listRiftboundSets = createServerFn({ method: 'GET' })
  .validator(z.object({ search: text().optional(), includeEmpty: z.boolean().default(false) }).prefault({}))
  .handler(async ({ data }) => ({ sets: await fetchRiftboundSets(data) }))

export const getRiftboundSet = createServerFn({ method: 'GET' })
  .validator(z.object({ expansion_id: text() }))
  .handler(async ({ data }) => ({ set: await fetchRiftboundSet(data.expansion_id) }))

export const listAllRiftboundCardsByExpansion = createServerFn({ method: 'GET' })
  .validator(z.object({ expansion_id: text(), max: z.int().min(1).max(1000).default(500) }))
  .handler(({ data }) => fetchRiftboundSetCards(data.expansion_id, data.max))

export const getRiftboundCardDetail = createServerFn({ method: 'GET' })
  .validator(z.object({ scrydex_id: text() }))
  .handler(({ data }) => fetchRiftboundCardDetail(data.scrydex_id))
