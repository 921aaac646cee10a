import type { EcoDeckDetail } from '@/lib/catalogue/ecosystem/deck-detail'
import { type DeckRow, listDeckRows } from '@/lib/catalogue/ecosystem/deck-rows'

/** What every section of the deck's page draws from. */
export type DeckView = {
  deck: EcoDeckDetail
  rows: DeckRow[]
  /** For links. It follows the address, not the deck. */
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

/** A row as `CardTile` and `CardLine` take it. Only One Piece decks show pictures. */
export function cardOf({ game, isOnePiece }: DeckView, { code, name, image_url }: DeckRow) {
  return { game, code, name, isOnePiece, imageUrl: isOnePiece ? image_url : null }
}
