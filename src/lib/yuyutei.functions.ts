import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { fetchJpyRateSettings } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { describeJpyRate } from '@/lib/catalogue/exchange-rates/jpy-to-php'
import { fetchPriceIntelligence } from '@/lib/catalogue/price-pages/price-intelligence.server'
import { fetchPricesForCard, findCardsForPriceCheck } from '@/lib/catalogue/price-pages/yuyutei-prices.server'

export const getYuyuteiExchangeRate = createServerFn({ method: 'GET' }).handler(async () =>
  describeJpyRate(await fetchJpyRateSettings()),
)

export const getYuyuteiPricesForCard = createServerFn({ method: 'GET' })
  .validator(z.object({ cardCode: z.string().min(1).max(32) }))
  .handler(async ({ data }) => ({ prices: await fetchPricesForCard(data.cardCode) }))

export const searchCardsForPriceCheck = createServerFn({ method: 'POST' })
  .validator(z.object({ query: z.string().trim().min(1).max(80), limit: z.int().min(1).max(50).default(20) }))
  .handler(async ({ data }) => ({ results: await findCardsForPriceCheck(data.query, data.limit) }))

export const getPriceIntelligence = createServerFn({ method: 'GET' })
  .validator(
    z.object({
      cardCode: z.string().min(1).max(32),
      raritySection: z.string().min(1).max(16),
      variantIndex: z.int().min(1).max(50),
    }),
  )
  .handler(({ data }) => fetchPriceIntelligence(data, Date.now()))
