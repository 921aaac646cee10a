/*
 * Exposes the Gundam catalogue to pages as GET server functions that declare no middleware. Each
 * validates its input, if it takes one, and passes the work to a server module. Lists come back
 * wrapped in a named field, except the cards of a set, which are returned as loaded.
 */
import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { countCards } from '@/lib/catalogue/card-database/count-cards.server'
import { readJpyToPhpOrFallback } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import {
  fetchGundamSetCards,
  fetchGundamSets,
  fetchGundamVariants,
} from '@/lib/catalogue/gundam/gundam-tiles.server'
import { searchGundamTiles } from '@/lib/catalogue/gundam/search-gundam-cards.server'

export const listGundamPublicSets = createServerFn({ method: 'GET' }).handler(async () => ({
  sets: await fetchGundamSets(),
}))

/**
 * Tells an empty price table from a filled one by its row count, so 0 rows means `hasData` is
 * false.
 */
export const getGundamHasPublicData = createServerFn({ method: 'GET' }).handler(async () => {
  const totalRows = await countCards('gundam_yuyutei_prices')
  return { hasData: totalRows > 0, totalRows }
})

export const listGundamCardsBySet = createServerFn({ method: 'GET' })
  .validator(z.object({ setCode: z.string().min(1).max(16) }))
  .handler(({ data }) => fetchGundamSetCards(data.setCode))

export const getGundamCardVariants = createServerFn({ method: 'GET' })
  .validator(z.object({ cardCode: z.string().min(1).max(24) }))
  .handler(async ({ data }) => ({ variants: await fetchGundamVariants(data.cardCode) }))

/**
 * Without a `limit` the search gets 60; a value outside 1 to 100 is rejected, not clamped.
 */
export const searchGundamCards = createServerFn({ method: 'GET' })
  .validator(z.object({ query: z.string().min(1).max(64), limit: z.int().min(1).max(100).default(60) }))
  .handler(async ({ data }) => ({ cards: await searchGundamTiles(data.query, data.limit) }))

export const getGundamPublicExchangeRate = createServerFn({ method: 'GET' }).handler(async () => ({
  jpyToPhp: await readJpyToPhpOrFallback(),
}))
