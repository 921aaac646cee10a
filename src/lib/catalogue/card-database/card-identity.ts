/** One card, in one printing, as a card page hands it to its row of actions. */
export type CardHubIdentity = {
  game: 'pokemon' | 'one_piece' | 'gundam' | 'riftbound' | 'lorcana'
  /** In the convention of its game; holdings are kept under it. */
  code: string
  /** What the sell wizard's own card search would give to the listing, where that differs. */
  listing?: { code?: string | null; setName?: string | null; number?: string | null }
  name: string
  setCode?: string | null
  setName?: string | null
  cardNumber?: string | null
  rarity?: string | null
  imageUrl?: string | null
  language?: string | null
  /** "SR|1" for a tile of the shop, the variant's name for Lorcana. */
  variantKey?: string | null
  suggestedReferencePhp?: number | null
  suggestedReferenceSource?: 'external' | null
  /** Only for one Japanese One Piece print, which portfolios keep in a way of its own. */
  opPortfolio?: { cardCode: string; raritySection: string; variantIndex: number; currentJpy: number | null }
}

/** The sell wizard with this card picked. */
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

/** What sellers here offer of the card, in every print: the browse page takes a card's id as that card. */
export function listingsHref({ game, code, listing, cardNumber }: CardHubIdentity): string {
  const id = (listing?.code || code).split('_')[0]
  // Of sv2a_ja-6, a Japanese card without a link to our catalogue, only the set is left.
  const isOnlySet = game === 'pokemon' && !id?.includes('-')
  return withQuery('/browse', { game, q: (isOnlySet && cardNumber) || id })
}

function withQuery(path: string, values: Record<string, string | null | undefined>): string {
  const filled = Object.entries(values).flatMap(([key, value]) => (value ? [[key, value]] : []))
  return `${path}?${new URLSearchParams(filled)}`
}
