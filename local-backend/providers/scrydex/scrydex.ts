import { randomUUID } from 'node:crypto'
import type { MockProvider } from '../mock-provider.ts'
import {
  EXPANSIONS,
  type Expansion,
  type Game,
  makeCard,
  makeHistory,
  type PricedCard,
} from './made-up-cards.ts'
import { findStoredSet, listStoredCards } from './stored-cards.ts'

const credentials = { SCRYDEX_API_KEY: randomUUID(), SCRYDEX_TEAM_ID: randomUUID() }

const ADDRESS =
  /^\/(pokemon|lorcana|onepiece|riftbound)\/v1(?:\/(en|ja))?\/(expansions|cards)(?:\/([^/]+))?(?:\/(cards|price_history))?$/

/** Mocks Scrydex, a card-data API, for four games. */
export const scrydexMock: MockProvider = {
  settings: (url) => ({ SCRYDEX_BASE_URL: url, ...credentials }),

  async answer(request, { pageSize, readTable }) {
    const { headers } = request
    const isKnown =
      headers.get('x-api-key') === credentials.SCRYDEX_API_KEY &&
      headers.get('x-team-id') === credentials.SCRYDEX_TEAM_ID
    if (!isKnown) return refuse(401, 'Unknown API key or team')
    if (headers.get('accept') !== 'application/json') return refuse(406, 'Only JSON is served')

    const { pathname, searchParams: query } = new URL(request.url)
    const [, gameName, language, collection, encodedId, below] = ADDRESS.exec(pathname) ?? []
    if (!gameName || request.method !== 'GET') return refuse(404, 'No such address')
    const game = gameName as Game
    const id = encodedId && decodeURIComponent(encodedId)
    const sets = EXPANSIONS[game].filter((set) => !language || set.language_code.toLowerCase() === language)
    const hasPrices = query.get('include') === 'prices' || below === 'price_history'
    const page = (items: object[]) => answerPage(items, query, pageSize)
    const makeCards = (set: Expansion) =>
      Array.from({ length: set.total }, (_, place) => makeCard(game, set, place + 1, hasPrices))
    async function listCards(setId: string) {
      const own = sets.find((set) => set.id === setId)
      if (own) return makeCards(own)
      const stored = await findStoredSet(game, setId, readTable)
      return stored ? listStoredCards(game, stored, readTable) : []
    }

    if (collection === 'expansions') {
      if (!id) return page(sets.map((set) => ({ ...set, code: set.id, type: 'Main Set', series: 'Mock' })))
      if (below !== 'cards') return refuse(404, 'No such address')
      return page(await listCards(id))
    }
    if (!id) {
      const wanted = query.get('q')?.replace('expansion.id:', '')
      return page(wanted ? await listCards(wanted) : sets.flatMap(makeCards))
    }
    const card = (await listCards(id.slice(0, id.lastIndexOf('-')))).find((one) => one.id === id)
    if (!card) return refuse(404, 'No such card')
    if (below === 'price_history')
      return page(makeHistory(card as PricedCard, Number(query.get('days') ?? 30)))
    return Response.json({ data: card })
  },
}

function answerPage(items: object[], query: URLSearchParams, largestPage = 250) {
  const page = Number(query.get('page') ?? 1)
  const size = Math.min(Number(query.get('page_size') ?? 100), largestPage)
  const data = items.slice((page - 1) * size, page * size)
  return Response.json({ data, page, page_size: size, count: data.length, total_count: items.length })
}

const refuse = (status: number, error: string) => Response.json({ error }, { status })
