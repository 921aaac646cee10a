import { queryOptions, skipToken } from '@tanstack/react-query'
import { DAY, MINUTE } from '@/lib/base/time-units'
import { readGameSlug, readMarketSlug, type SlugCard } from '@/lib/catalogue/cards/slug-card'
import { type CardMatch, matchGameSlug, matchMarketSlug, matchSetAndNumber } from './card-match'
import { fetchAuctions, fetchLfPosts, fetchListings, fetchRelatedCards, fetchSales } from './hub-reads'
import { measureMovement } from './market-figures'

/** /card/$game/$slug */
export function cardEcosystemMarketQueries(game: string, slug: string) {
  const match = matchGameSlug(readGameSlug(game, slug))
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

type Hub = { name: string; card: string[]; match: CardMatch; salesLimit: number; game?: string }

export type MarketQueries = ReturnType<typeof marketQueries>

/** The four lists of a hub. */
export function marketQueries({ name, card, match, salesLimit, game }: Hub) {
  return {
    listings: queryOptions({
      queryKey: [name, 'listings', ...card],
      queryFn: () => fetchListings(match, { limit: 48, first: 'bumped', game }),
    }),
    auctions: queryOptions({ queryKey: [name, 'auctions', ...card], queryFn: () => fetchAuctions(match) }),
    lfPosts: queryOptions({ queryKey: [name, 'lf', ...card], queryFn: () => fetchLfPosts(match) }),
    sales: queryOptions({
      queryKey: [name, 'sales', ...card],
      queryFn: () => fetchSales(match.rows, salesLimit),
    }),
  }
}

/** /card/$slug */
export const marketHubQueries = (slug: string) =>
  marketQueries({
    name: 'card-hub',
    card: [slug],
    match: matchMarketSlug(readMarketSlug(slug)),
    salesLimit: 120,
  })

export const relatedCardsQuery = (slug: string, game?: string | null, setName?: string | null) =>
  queryOptions({
    queryKey: ['card-hub', 'related', game, setName, slug],
    queryFn: game && setName ? () => fetchRelatedCards(game, setName, readMarketSlug(slug)) : skipToken,
  })

/** Where the slug holds a whole code, that says which sales are meant; else the set and the number do. */
export function priceMovementQuery(card: SlugCard, setName?: string | null, cardNumber?: string | null) {
  const code = card.code ?? card.pokemonId
  const bySetAndNumber = setName && cardNumber ? matchSetAndNumber(setName, cardNumber) : undefined
  const conditions = code ? matchMarketSlug(card).rows : bySetAndNumber
  return queryOptions({
    queryKey: ['price-move', code ?? setName, cardNumber],
    queryFn: conditions
      ? async () => {
          const now = Date.now()
          return measureMovement(await fetchSales(conditions, 60, new Date(now - 14 * DAY)), now)
        }
      : skipToken,
    staleTime: 5 * MINUTE,
  })
}
