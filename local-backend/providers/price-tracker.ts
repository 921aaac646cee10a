import { randomUUID } from 'node:crypto'
import type { StandIn } from './stand-in.ts'

const KEY = randomUUID()
const DAY = 86_400_000
const NAMES = ['Heron', 'Tarsier', 'Gecko', 'Carabao', 'Firefly', 'Marlin']

const SETS = [
  { id: 'tracker-dunes', code: 'TRD', name: 'Stand-in Dunes', tcgPlayerNumericId: 604, cardCount: 24 },
  // Without a numeric id, it can only be asked for by its name.
  { id: 'tracker-reefs', code: 'TRR', name: 'Stand-in Reefs', cardCount: 6 },
].map((set) => ({ ...set, series: 'Stand-in', language: 'en', releaseDate: '2019-03-01' }))

const CARDS = SETS.flatMap((set, setPlace) =>
  Array.from({ length: set.cardCount }, (_, place) => ({
    id: `${set.id}-${place + 1}`,
    tcgPlayerId: String(900_001 + setPlace * 1000 + place),
    setId: set.id,
    name: `${NAMES[place % NAMES.length]} of the ${set.name}`,
    cardNumber: String(place + 1),
    rarity: place % 4 === 3 ? 'Rare' : 'Common',
    prices: { market: place + 1.5, low: place + 1, primaryPrinting: 'Normal', primaryCondition: 'Near Mint' },
  })),
)

/** PokemonPriceTracker. */
export const priceTrackerStandIn: StandIn = {
  settings: (url) => ({ POKEMON_PRICE_TRACKER_BASE_URL: url, POKEMON_PRICE_TRACKER_API_KEY: KEY }),

  answer(request) {
    if (request.headers.get('authorization') !== `Bearer ${KEY}`) return refuse(401, 'Unknown API key')
    const { pathname, searchParams: query } = new URL(request.url)
    if (pathname === '/api/v2/sets') return answerPage(SETS, query)
    if (pathname === '/api/v2/cards') return answerPage(findCards(query), query)

    const [, id, population] = /^\/api\/v2\/cards\/([^/]+)(\/population)?$/.exec(pathname) ?? []
    const card = CARDS.find((one) => one.id === id || one.tcgPlayerId === id)
    if (!card) return refuse(404, 'Not found')
    if (!population) return Response.json({ data: { ...card, prices: [card.prices] } })
    return Response.json({
      data: [9, 10].map((grade) => ({ company: 'PSA', grade, population: 130 - grade * 9 })),
    })
  },
}

function findCards(query: URLSearchParams) {
  const allows = (name: string, value: unknown) => !query.has(name) || query.get(name) === String(value)
  const sets = SETS.filter((set) => allows('setId', set.tcgPlayerNumericId) && allows('set', set.name))
  const search = query.get('search')?.toLowerCase() ?? ''
  const cards = CARDS.filter((card) => sets.some((set) => set.id === card.setId))
    .filter((card) => allows('tcgPlayerId', card.tcgPlayerId) && allows('cardId', card.id))
    .filter((card) => card.name.toLowerCase().includes(search))
  if (!query.has('includeHistory')) return cards
  return cards.map((card) => ({
    ...card,
    priceHistory: Array.from({ length: Number(query.get('days')) }, (_, daysAgo) => ({
      date: new Date(Date.now() - daysAgo * DAY).toISOString().slice(0, 10),
      market: card.prices.market + daysAgo / 4,
    })),
  }))
}

function answerPage(items: object[], query: URLSearchParams) {
  const offset = Number(query.get('offset'))
  const limit = query.has('fetchAllInSet') ? items.length : Number(query.get('limit') ?? 50)
  return Response.json({ data: items.slice(offset, offset + limit), metadata: { total: items.length } })
}

const refuse = (status: number, error: string) => Response.json({ error }, { status })
