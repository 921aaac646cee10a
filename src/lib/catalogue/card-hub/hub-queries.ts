import { type QueryClient, queryOptions, skipToken } from '@tanstack/react-query'
import { DAY, MINUTE } from '@/lib/base/time-units'
import {
  gameToInternal,
  isCodeOfTwoGames,
  readGameSlug,
  readMarketSlug,
  type SlugCard,
} from '@/lib/catalogue/cards/slug-card'
import { type CardMatch, holdToGame, matchGameSlug, matchMarketSlug, matchSetAndNumber } from './card-match'
import { fetchAuctions, fetchLfPosts, fetchListings, fetchRelatedCards, fetchSales } from './hub-reads'
import { measureMovement } from './market-figures'
import { matchLikelierGame } from './shared-codes'

/** /card/$game/$slug */
export function cardEcosystemMarketQueries(game: string, slug: string) {
  const card = readGameSlug(game, slug)
  const anyGame = matchGameSlug(card)
  const match = isCodeOfTwoGames(card) ? holdToGame(anyGame, gameToInternal(game)) : anyGame
  return {
    listings: queryOptions({
      queryKey: ['card-eco', 'listings', game, slug],
      queryFn: () => fetchListings(match, { limit: 12, first: 'cheapest' }),
    }),
    sales: queryOptions({
      queryKey: ['card-eco', 'sales', game, slug],
      queryFn: () => fetchSales(match.rows, 40),
    }),
  }
}

type Hub = {
  name: string
  card: string[]
  findMatch: (client: QueryClient) => CardMatch | Promise<CardMatch>
  salesLimit: number
  game?: string
}

export type MarketQueries = ReturnType<typeof marketQueries>

/** The four lists of a hub. */
export function marketQueries({ name, card, findMatch, salesLimit, game }: Hub) {
  const listQuery = <Row>(list: string, fetchRows: (match: CardMatch) => Promise<Row[]>) =>
    queryOptions({
      queryKey: [name, list, ...card],
      queryFn: async ({ client }) => fetchRows(await findMatch(client)),
    })
  return {
    listings: listQuery('listings', (match) => fetchListings(match, { limit: 48, first: 'bumped', game })),
    auctions: listQuery('auctions', fetchAuctions),
    lfPosts: listQuery('lf', fetchLfPosts),
    sales: listQuery('sales', (match) => fetchSales(match.rows, salesLimit)),
  }
}

/** /card/$slug */
export const marketHubQueries = (slug: string) =>
  marketQueries({
    name: 'card-hub',
    card: [slug],
    findMatch: (client) => findMarketMatch(client, readMarketSlug(slug)),
    salesLimit: 120,
  })

/** The game is settled once, so that all lists of the page are about one card. */
function findMarketMatch(client: QueryClient, card: SlugCard) {
  if (!isCodeOfTwoGames(card)) return matchMarketSlug(card)
  return client.ensureQueryData({
    queryKey: ['card-hub', 'match', card.slug],
    queryFn: () => matchLikelierGame(card),
  })
}

export const relatedCardsQuery = (slug: string, game?: string | null, setName?: string | null) =>
  queryOptions({
    queryKey: ['card-hub', 'related', game, setName, slug],
    queryFn: game && setName ? () => fetchRelatedCards(game, setName, readMarketSlug(slug)) : skipToken,
  })

/** Where the slug holds a whole code, that says which sales are meant; else the set and the number do. */
export function priceMovementQuery(card: SlugCard, setName?: string | null, cardNumber?: string | null) {
  const code = card.code ?? card.pokemonId
  const bySetAndNumber = setName && cardNumber ? matchSetAndNumber(setName, cardNumber) : []
  async function fetchMovement({ client }: { client: QueryClient }) {
    const conditions = code ? (await findMarketMatch(client, card)).rows : bySetAndNumber
    const now = Date.now()
    return measureMovement(await fetchSales(conditions, 60, new Date(now - 14 * DAY)), now)
  }
  return queryOptions({
    queryKey: ['price-move', code ? card.slug : setName, cardNumber],
    queryFn: code || bySetAndNumber.length > 0 ? fetchMovement : skipToken,
    staleTime: 5 * MINUTE,
  })
}
