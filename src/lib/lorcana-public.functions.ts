import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { findLorcanaPrints } from '@/lib/catalogue/lorcana/search-lorcana-cards.server'

export const searchLorcanaCards = createServerFn({ method: 'POST' })
  .validator(z.object({ query: z.string().min(1).max(120), limit: z.int().min(1).max(50).default(16) }))
  .handler(async ({ data }) => ({ cards: await findLorcanaPrints(data.query, data.limit) }))
