import { isCardId } from '@/lib/discovery/browse/expand-search'

/** One printing of a card, as card pages pass it to `CardHubActions`. */
export type CardHubIdentity = {
  game: 'pokemon' | 'one_piece' | 'gundam' | 'riftbound' | 'lorcana'
  /**
   * The card's code in the format of its game. Holdings are saved under this code, unless `opPortfolio` is
   * set.
   */
  code: string
  /** The values that listings of this card have, if they differ from the other fields here. */
  listing?: { code?: string | null; setName?: string | null; number?: string | null }
  name: string
  setCode?: string | null
  setName?: string | null
  cardNumber?: string | null
  rarity?: string | null
  imageUrl?: string | null
  language?: string | null
  /** "SR|1" for a Yuyu-tei price tile, the variant's name for Lorcana. */
  variantKey?: string | null
  suggestedReferencePhp?: number | null
  suggestedReferenceSource?: 'external' | null
  /** Only for Japanese One Piece prints, which portfolios save in a table of their own. */
  opPortfolio?: { cardCode: string; raritySection: string; variantIndex: number; currentJpy: number | null }
}

/** Returns the URL of the sell wizard with this card picked. */
export function sellHref(card: CardHubIdentity): string {
  return withQuery('/sell', {
    prefillGame: card.game,
    prefillCode: card.listing?.code || card.code,
    prefillName: card.name,
    prefillImage: card.imageUrl,
    prefillSet: card.listing?.setName || card.setCode || card.setName,
    prefillNumber: card.listing?.number || card.cardNumber,
    prefillRarity: card.rarity,
    prefillVariantKey: card.variantKey,
    prefillLanguage: card.language,
  })
}

/**
 * Returns the URL of the browse page with the card's listings. The search uses the id without a print's
 * suffix, and so finds every print.
 */
export function listingsHref({ game, code, listing, name, cardNumber }: CardHubIdentity): string {
  const id = (listing?.code || code).split('_')[0]
  // Japanese cards that aren't linked to our own catalogue have ids such as sv2a_ja-6. Without the suffix,
  // only the set is left.
  const isOnlySet = game === 'pokemon' && !id?.includes('-')
  return withQuery('/browse', { game, q: isOnlySet && cardNumber ? `${name} ${cardNumber}` : id })
}

/**
 * Returns the browse page's search for a card's listings. It uses the id, since other cards have the same
 * name. Ids with a colon only exist in the database, so listings can't be searched by them. "prophecy-4", of a
 * card without a catalogue, would find its whole set, since the search ignores single digits outside ids.
 */
export const listingsSearch = (game: string, cardId: string | null | undefined, name: string) => ({
  game,
  q: cardId && (isCardId(cardId) || !/:|-\d$/.test(cardId)) ? cardId : name,
})

function withQuery(path: string, values: Record<string, string | null | undefined>): string {
  const filled = Object.entries(values).flatMap(([key, value]) => (value ? [[key, value]] : []))
  return `${path}?${new URLSearchParams(filled)}`
}
