import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { fetchPokemonCardDetail } from '@/lib/catalogue/pokemon/pokemon-card-detail.server'
import { fetchPokemonSetCards, findPokemonCatalogueCards } from '@/lib/catalogue/pokemon/pokemon-cards.server'
import { fetchPokemonSet, fetchPokemonSets } from '@/lib/catalogue/pokemon/pokemon-sets.server'
import { fetchPricedVariants } from '@/lib/catalogue/pokemon/pokemon-variants.server'

const text = (max = 120) => z.string().min(1).max(max)
const offset = () => z.int().min(0).max(10_000).default(0)
const cardLimit = () => z.int().min(1).max(100).default(50)

export const listPokemonSets = createServerFn({ method: 'GET' })
  .validator(
    z
      .object({
        language: text(10).optional(),
        series: text().optional(),
        search: text().optional(),
        includeEmpty: z.boolean().default(false),
        limit: z.int().min(1).max(200).default(100),
        offset: offset(),
      })
      .prefault({}),
  )
  .handler(({ data }) => fetchPokemonSets(data))

export const getPokemonSet = createServerFn({ method: 'GET' })
  .validator(z.object({ expansion_id: text() }))
  .handler(async ({ data }) => ({ set: await fetchPokemonSet(data.expansion_id) }))

export const listPokemonCardsByExpansion = createServerFn({ method: 'GET' })
  .validator(z.object({ expansion_id: text(), limit: cardLimit(), offset: offset() }))
  .handler(({ data }) => fetchPokemonSetCards(data.expansion_id, data))

export const listAllPokemonCardsByExpansion = createServerFn({ method: 'GET' })
  .validator(z.object({ expansion_id: text(), max: z.int().min(1).max(1000).default(800) }))
  .handler(({ data }) => fetchPokemonSetCards(data.expansion_id, { limit: data.max }))

export const searchPokemonCards = createServerFn({ method: 'GET' })
  .validator(
    z.object({
      query: text(),
      language: text(10).optional(),
      expansion_id: text().optional(),
      limit: cardLimit(),
      offset: offset(),
    }),
  )
  .handler(({ data }) => findPokemonCatalogueCards(data))

export const getPokemonCardDetail = createServerFn({ method: 'GET' })
  .validator(z.object({ scrydex_id: text(), history_days: z.int().min(1).max(90).default(30) }))
  .handler(({ data }) => fetchPokemonCardDetail(data.scrydex_id, data.history_days))

/** Returns the printings of a card in our own catalogue for which a provider has a price. */
export const listPokemonVariantsForCard = createServerFn({ method: 'GET' })
  .validator(z.object({ cardId: text(160) }))
  .handler(async ({ data }) => ({ variants: await fetchPricedVariants(data.cardId) }))
