import type { EcoDeckDetail } from '@/lib/catalogue/ecosystem/deck-detail'
import { type DeckRow, listDeckRows } from '@/lib/catalogue/ecosystem/deck-rows'

/** The data for all sections of the deck's page. */
export type DeckView = {
  deck: EcoDeckDetail
  rows: DeckRow[]
  /** The game's name for links. It comes from the URL, not from the deck. */
  game: 'pokemon' | 'one-piece'
  isOnePiece: boolean
}

export function viewDeck(deck: EcoDeckDetail, gameInAddress: string): DeckView {
  return {
    deck,
    rows: listDeckRows(deck),
    game: /^(?:pok|pkm$)/i.test(gameInAddress) ? 'pokemon' : 'one-piece',
    isOnePiece: deck.format.toUpperCase() !== 'PKM',
  }
}

/** Returns a row as props of `CardTile` and `CardLine`. Only One Piece decks show pictures. */
export function cardOf({ game, isOnePiece }: DeckView, { code, name, image_url }: DeckRow) {
  return { game, code, name, isOnePiece, imageUrl: isOnePiece ? image_url : null }
}
