import type { SlugCard } from '@/lib/catalogue/cards/slug-card'
import { type CardMatch, limitToGame, matchMarketSlug } from './card-match'
import { fetchListings, fetchSales } from './hub-reads'

/**
 * Chooses between One Piece and Gundam if both may have a card with this code and the URL doesn't name the
 * game. The game whose listings or sales match more words of the URL wins; a tie goes to One Piece. If
 * neither has any, both games match.
 */
export async function matchLikelierGame(card: SlugCard): Promise<CardMatch> {
  const either = await matchMarketSlug(card)
  const [onePiece, gundam] = [limitToGame(either, 'one_piece'), limitToGame(either, 'gundam')]
  const [forOnePiece, forGundam] = await Promise.all([rateMatch(onePiece, card), rateMatch(gundam, card)])
  if (forOnePiece === 0 && forGundam === 0) return either
  return forGundam > forOnePiece ? gundam : onePiece
}

/**
 * Returns 0 if there are no listings or sales, else 1 plus the number of words that the best match contains.
 */
async function rateMatch(match: CardMatch, { nameTokens, key }: SlugCard): Promise<number> {
  const words = key ? key.setName.toLowerCase().split(' ') : nameTokens
  const rows = await Promise.all([
    fetchListings(match, { limit: 12, first: 'newest' }),
    fetchSales(match, 12),
  ])
  const texts = rows.flat().map(({ title, set_name }) => `${title} ${set_name ?? ''}`.toLowerCase())
  return Math.max(0, ...texts.map((text) => 1 + words.filter((word) => text.includes(word)).length))
}
