import { type QueryClient, queryOptions, skipToken } from '@tanstack/react-query'
import {
  isCodeOfTwoGames,
  readGameSlug,
  readMarketSlug,
  type SlugCard,
} from '@/lib/catalogue/cards/slug-card'
import { type CardMatch, matchGameSlug, matchMarketSlug } from './card-match'
import { fetchAuctions, fetchLfPosts, fetchListings, fetchRelatedCards, fetchSales } from './hub-reads'
import { matchLikelierGame } from './shared-codes'

/** Queries of /card/$game/$slug. */
export function cardEcosystemMarketQueries(game: string, slug: string) {
  const findMatch = (client: QueryClient) =>
    client.ensureQueryData({
      queryKey: ['card-eco', 'match', game, slug],
      queryFn: () => matchGameSlug(game, readGameSlug(game, slug)),
    })
  return {
    listings: queryOptions({
      queryKey: ['card-eco', 'listings', game, slug],
      queryFn: async ({ client }) => fetchListings(await findMatch(client), { limit: 12, first: 'cheapest' }),
    }),
    sales: queryOptions({
      queryKey: ['card-eco', 'sales', game, slug],
      queryFn: async ({ client }) => fetchSales(await findMatch(client), 40),
    }),
  }
}

type Hub = {
  name: string
  card: string[]
  findMatch: (client: QueryClient) => CardMatch | Promise<CardMatch>
  salesLimit: number
}

export type MarketQueries = ReturnType<typeof marketQueries>

/** Queries for the four lists of a card's hub page. */
export function marketQueries({ name, card, findMatch, salesLimit }: Hub) {
  const listQuery = <Row>(list: string, fetchRows: (match: CardMatch) => Promise<Row[]>) =>
    queryOptions({
      queryKey: [name, list, ...card],
      queryFn: async ({ client }) => fetchRows(await findMatch(client)),
    })
  return {
    listings: listQuery('listings', (match) => fetchListings(match, { limit: 48, first: 'newest' })),
    auctions: listQuery('auctions', fetchAuctions),
    lfPosts: listQuery('lf', fetchLfPosts),
    sales: listQuery('sales', (match) => fetchSales(match, salesLimit)),
  }
}

/** Queries of /card/$slug. */
export const marketHubQueries = (slug: string) =>
  marketQueries({
    name: 'card-hub',
    card: [slug],
    findMatch: (client) => findMarketMatch(client, readMarketSlug(slug)),
    salesLimit: 120,
  })

/** Identifies the card only once, so that all lists of the page are about the same one. */
const findMarketMatch = (client: QueryClient, card: SlugCard) =>
  client.ensureQueryData({
    queryKey: ['card-hub', 'match', card.slug],
    queryFn: () => (isCodeOfTwoGames(card) ? matchLikelierGame(card) : matchMarketSlug(card)),
  })

export const relatedCardsQuery = (slug: string, game?: string | null, setName?: string | null) =>
  queryOptions({
    queryKey: ['card-hub', 'related', game, setName, slug],
    queryFn:
      game && setName
        ? async ({ client }) =>
            fetchRelatedCards(game, setName, await findMarketMatch(client, readMarketSlug(slug)))
        : skipToken,
  })
