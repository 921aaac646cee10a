import { useQuery } from '@tanstack/react-query'
import { hubListingsSearch, useNamedCard } from '@/lib/catalogue/card-hub/card-name'
import { cardEcosystemMarketQueries } from '@/lib/catalogue/card-hub/hub-queries'
import { gameToInternal, readGameSlug, type SlugCard } from '@/lib/catalogue/cards/slug-card'
import { isLeaderCard } from './eco-deck'
import { cardEcosystemQuery, cardFamilyQuery, leaderArchetypeQuery } from './ecosystem-queries'

export type CardEcosystemView = ReturnType<typeof useCardEcosystem>

function codeOf({ code, setCode, cardNumber }: SlugCard): string | undefined {
  if (code || !setCode || !cardNumber) return code
  return `${setCode}-${cardNumber.replace(/\/.*/, '').padStart(3, '0')}`
}

/** Loads the data of the page /card/$game/$slug, apart from Yuyu-tei's prices. */
export function useCardEcosystem(game: string, slug: string) {
  const storedGame = gameToInternal(game)
  const market = cardEcosystemMarketQueries(game, slug)
  const listings = useQuery(market.listings)
  const card = useNamedCard(readGameSlug(game, slug), storedGame, listings.data?.[0])
  const code = codeOf(card)
  // Gundam has an ST01-001 too, whose page must not show the decks of the One Piece card.
  const playedCode = storedGame === 'gundam' ? undefined : code

  const play = useQuery(cardEcosystemQuery(playedCode))
  const leader = useQuery(leaderArchetypeQuery(isLeaderCard(play.data?.card) ? playedCode : undefined))
  return {
    game,
    storedGame,
    isOnePiece: storedGame === 'one_piece',
    card,
    code,
    listings,
    /** Search parameters of the browse page that find these listings. */
    browse: hubListingsSearch(storedGame, card, listings.data),
    sales: useQuery(market.sales),
    family: useQuery(cardFamilyQuery(playedCode)),
    /** `null` for Gundam cards, and if the card's code is unknown. */
    play: playedCode ? play : null,
    leader,
    /**
     * Set only for the leader of a public deck. The page then shows the archetype's figures instead of the
     * market's.
     */
    archetype: leader.data?.deckCount ? leader.data : null,
  }
}
