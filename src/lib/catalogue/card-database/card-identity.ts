/** One printing of a card, as card pages pass it to `CardHubActions`. */
export type CardHubIdentity = {
  game: 'pokemon' | 'one_piece' | 'gundam' | 'riftbound' | 'lorcana'
  /** In the format of its game; holdings are saved under it. */
  code: string
  /** What the sell wizard's own card search would save in the listing, if that differs. */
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

/** Returns the URL of the card's listings, in every print: the browse page finds a card by its id. */
export function listingsHref({ game, code, listing, cardNumber }: CardHubIdentity): string {
  const id = (listing?.code || code).split('_')[0]
  // The split leaves only the set of sv2a_ja-6, a Japanese card without a link to our catalogue.
  const isOnlySet = game === 'pokemon' && !id?.includes('-')
  return withQuery('/browse', { game, q: (isOnlySet && cardNumber) || id })
}

function withQuery(path: string, values: Record<string, string | null | undefined>): string {
  const filled = Object.entries(values).flatMap(([key, value]) => (value ? [[key, value]] : []))
  return `${path}?${new URLSearchParams(filled)}`
}
