import { slugify } from '@/lib/catalogue/cards/slug'
import { linkToMarket } from '@/lib/discovery/market/market-link'

type CardOfListing = {
  title: string | null
  game: string | null
  category?: string | null
  language?: string | null
  set_name: string | null
  card_number: string | null
  card_id?: string | null
  print?: string | null
}

/** Returns links to other pages about a listing's card; `null` if the listing doesn't name its card. */
export function findCardLinks(listing: CardOfListing) {
  const { title, game, set_name, card_number } = listing
  const set = findSetCode(set_name, card_number)
  const number = extractCardNumberForSlug(card_number)
  if (!set || !number || !game) return null

  const name = slugify(title || 'card').slice(0, 60)
  const setCode = set.toUpperCase()
  return {
    card: { game: game === 'one_piece' ? 'one-piece' : game, slug: `${set}-${number}-${name}` },
    market: linkToMarket({ ...listing, game }, `${set}-${number}`),
    decks: { game, card: `${setCode}-${number}` },
  }
}

/**
 * Returns the set's code for a URL. A number such as OP01-003 contains the code that the card's page can
 * read; a set name such as "Romance Dawn" does not.
 */
function findSetCode(setName: string | null, cardNumber: string | null): string {
  const codeOfSet = /^\s*([a-z].*)-\d/is.exec(withoutPrinting(cardNumber))?.[1]
  return normalizeSetCodeForSlug(setName && (codeOfSet ?? setName))
}

/** Shortens a set code: "OP-01" to op1, "SV08" to sv8. A longer one such as "swsh12pt5" stays as it is. */
export function normalizeSetCodeForSlug(setName: string | null): string {
  const code = (setName ?? '').replace(/[^a-z0-9]/gi, '').toLowerCase()
  const [, letters, number] = /^([a-z]{2,5})0*(\d{1,3}[a-z]?)$/.exec(code) ?? []
  return letters && number ? letters + number : code
}

/** Returns the card's number in its set: 001 for "OP01-001", "HTR-1-001" and "001/165". */
export function extractCardNumberForSlug(cardNumber: string | null): string {
  const printed = withoutPrinting(cardNumber)
  const found = /^.*-(\d{1,4})/s.exec(printed) ?? /^(?:.*-)?[^-\d]*(\d{1,4})/s.exec(printed)
  return found?.[1] ?? ''
}

const withoutPrinting = (cardNumber: string | null) => cardNumber?.split('_')[0] ?? ''
