import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { searchGundamTiles } from '@/lib/catalogue/gundam/search-gundam-cards.server'

export const searchGundamCards = createServerFn({ method: 'GET' })
  .validator(z.object({ query: z.string().min(1).max(64), limit: z.int().min(1).max(100).default(60) }))
  .handler(async ({ data }) => ({ cards: await searchGundamTiles(data.query, data.limit) }))
