import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { findRiftboundCards } from '@/lib/catalogue/riftbound/search-riftbound-cards.server'

export const searchRiftboundCards = createServerFn({ method: 'GET' })
  .validator(z.object({ query: z.string().min(1).max(80), limit: z.int().min(1).max(40).default(16) }))
  .handler(async ({ data }) => ({ cards: await findRiftboundCards(data.query, data.limit) }))
