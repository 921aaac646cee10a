/*
 * Imitates a price API that requires a key and offers sets, searchable pages of cards, single
 * cards and graded populations. The card list is rebuilt from the demo's tables for each request
 * that needs it, then filtered by `findCards` and cut to a page by `answerPage`. Prices derive
 * from one market value per card, so repeated requests agree as long as the tables don't change.
 */
import { randomUUID } from 'node:crypto'
import type { ReadTable, Row } from './demo-tables.ts'
import type { MockProvider } from './mock-provider.ts'

/**
 * Differs in each process, so the app must get it through `settings` below.
 */
const KEY = randomUUID()
const DAY = 86_400_000
const NAMES = ['Heron', 'Tarsier', 'Gecko', 'Carabao', 'Firefly', 'Marlin']

type Set = { id: string; name: string; tcgPlayerNumericId?: number; cardCount: number }

const SETS: Set[] = [
  { id: 'tracker-dunes', code: 'TRD', name: 'Mock Dunes', tcgPlayerNumericId: 9604, cardCount: 24 },
  // This set has no numeric id, so it can only be queried by its name.
  { id: 'tracker-reefs', code: 'TRR', name: 'Mock Reefs', cardCount: 6 },
].map((set) => ({ ...set, series: 'Mock', language: 'en', releaseDate: '2019-03-01' }))

const makePrices = (market: number) => ({
  market,
  low: market - 0.5,
  primaryPrinting: 'Normal',
  primaryCondition: 'Near Mint',
})

/**
 * Each set has its own block of 1000 numbers, so ids stay distinct up to 1000 cards a set. The
 * third card of the second set is 900001 + 1000 + 2 = 901003, with a market price of 3.5.
 */
const makeCards = (set: Set, setPlace: number) =>
  Array.from({ length: set.cardCount }, (_, place) => ({
    id: `${set.id}-${place + 1}`,
    tcgPlayerId: String(900_001 + setPlace * 1000 + place),
    set,
    name: `${NAMES[place % NAMES.length]} of the ${set.name}`,
    cardNumber: String(place + 1),
    rarity: place % 4 === 3 ? 'Rare' : 'Common',
    prices: makePrices(place + 1.5),
  }))

type Card = ReturnType<typeof makeCards>[number]

/** Returns the cards of the mock's and the demo's sets. Sets without stored cards get made-up ones. */
async function listCards(readTable: ReadTable): Promise<Card[]> {
  const stored = await readTable('pokemon_ppt_cards', { order: 'provider_card_id' })
  const sets = (await readTable('pokemon_ppt_sets', { order: 'provider_set_id' })).map((set) => ({
    id: set.provider_set_id,
    name: set.name,
    tcgPlayerNumericId: set.tcg_player_numeric_id,
    cardCount: set.card_count,
  }))
  // If the demo has stored one of the mock's own sets, the mock's version wins and the set isn't
  // listed twice.
  const others = sets.filter((set) => !SETS.some(({ id }) => id === set.id))
  return [...SETS, ...others].flatMap((set, setPlace) => {
    // `includes` compares objects by identity, which works because the spread above keeps the
    // objects of `SETS`.
    const known = SETS.includes(set) ? [] : stored.filter((card) => card.provider_set_id === set.id)
    return known.length > 0 ? known.map((card) => toCard(card, set)) : makeCards(set, setPlace)
  })
}

const toCard = (card: Row, set: Set): Card => ({
  id: card.raw_payload?.id ?? card.provider_card_id,
  tcgPlayerId: card.provider_card_id,
  set,
  name: card.name,
  cardNumber: card.number,
  rarity: card.rarity,
  prices: makePrices(card.raw_price),
})

export const priceTrackerMock: MockProvider = {
  settings: (url) => ({ POKEMON_PRICE_TRACKER_BASE_URL: url, POKEMON_PRICE_TRACKER_API_KEY: KEY }),

  async answer(request, { readTable }) {
    // Checked before anything else, so a wrong key gets 401 even for an unknown path.
    if (request.headers.get('authorization') !== `Bearer ${KEY}`) return refuse(401, 'Unknown API key')
    const { pathname, searchParams: query } = new URL(request.url)
    // Lists the mock's own sets only, whereas cards also cover the demo's.
    if (pathname === '/api/v2/sets') return answerPage(SETS, query)
    const cards = await listCards(readTable)
    if (pathname === '/api/v2/cards') return answerPage(findCards(cards, query), query)

    // Accepts either of a card's two ids, optionally followed by `/population`.
    const [, id, population] = /^\/api\/v2\/cards\/([^/]+)(\/population)?$/.exec(pathname) ?? []
    const card = cards.find((one) => one.id === id || one.tcgPlayerId === id)
    if (!card) return refuse(404, 'Not found')
    if (!population) {
      // Unlike in the list, a single card has its set's numeric id instead of the set, and its
      // prices in an array.
      const { set, prices, ...details } = card
      return Response.json({ data: { ...details, setId: set.tcgPlayerNumericId, prices: [prices] } })
    }
    return Response.json({
      data: [9, 10].map((grade) => ({ company: 'PSA', grade, population: 130 - grade * 9 })),
    })
  },
}

function findCards(all: Card[], query: URLSearchParams) {
  // A parameter that is absent lets every card through. Values are compared as text.
  const allows = (name: string, value: unknown) => !query.has(name) || query.get(name) === String(value)
  const search = query.get('search')?.toLowerCase() ?? ''
  const cards = all
    .filter(({ set }) => allows('setId', set.tcgPlayerNumericId) && allows('set', set.name))
    .filter((card) => allows('tcgPlayerId', card.tcgPlayerId) && allows('cardId', card.id))
    .filter((card) => card.name.toLowerCase().includes(search))
  if (!query.has('includeHistory')) return cards
  return cards.map((card) => {
    // Newest first, each day back being 0.25 dearer: with `days=3`, a card at 1.5 gets 1.5, 1.75
    // and 2. Without `days` the history is empty.
    const history = Array.from({ length: Number(query.get('days')) }, (_, daysAgo) => ({
      date: new Date(Date.now() - daysAgo * DAY).toISOString().slice(0, 10),
      market: card.prices.market + daysAgo / 4,
    }))
    return { ...card, priceHistory: { conditions: { 'Near Mint': { history } } } }
  })
}

function answerPage(items: object[], query: URLSearchParams) {
  // A missing offset counts as 0, since `Number(null)` is 0.
  const offset = Number(query.get('offset'))
  const limit = query.has('fetchAllInSet') ? items.length : Number(query.get('limit') ?? 50)
  // The total counts the items before the page is cut, so a client can tell whether more follow.
  return Response.json({ data: items.slice(offset, offset + limit), metadata: { total: items.length } })
}

const refuse = (status: number, error: string) => Response.json({ error }, { status })
