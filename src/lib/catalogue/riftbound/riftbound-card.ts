/*
 * Maps a stored Riftbound card to the shape that pages use. The select list, the row type and the
 * mapper belong together: rows read with the columns go through `toRiftboundCard`, which replaces
 * the raw images with two image fields and turns the domain into a list.
 */
import type { Json, Tables } from '@/lib/backend/database-types'
import { pickFrontImage } from '@/lib/catalogue/cards/provider-images'

/** The columns of a card that our pages use. */
export const RIFTBOUND_CARD_COLUMNS = `scrydex_id, name, number, printed_number, rarity, domain, type, artist,
  rules, images, expansion_id, expansion_name, expansion_code, language, language_code,
  expansion_sort_order` as const

/**
 * Keep this in step with `RIFTBOUND_CARD_COLUMNS`: a column added only there would reach pages at
 * runtime, but be unknown to their types.
 */
type StoredCard = Pick<
  Tables<'riftbound_scrydex_cards'>,
  | 'scrydex_id'
  | 'name'
  | 'number'
  | 'printed_number'
  | 'rarity'
  | 'domain'
  | 'type'
  | 'artist'
  | 'rules'
  | 'images'
  | 'expansion_id'
  | 'expansion_name'
  | 'expansion_code'
  | 'language'
  | 'language_code'
  | 'expansion_sort_order'
>

export function toRiftboundCard({ images, domain, ...card }: StoredCard) {
  const { small, large } = pickFrontImage(images)
  return { ...card, domain: readDomains(domain), image_small: small, image_large: large }
}

/** Returns the domains, which the provider sends as a list, a string or an object. */
function readDomains(domain: Json): string[] {
  if (!domain) return []
  // A string is kept whole as one domain, even if it contains separators.
  if (typeof domain !== 'object') return [String(domain)]
  // An object's `names` list is preferred; without one, its values count, so { a: "X", b: null }
  // gives ["X"].
  const names = Array.isArray(domain)
    ? domain
    : Array.isArray(domain.names)
      ? domain.names
      : Object.values(domain)
  return names.filter(Boolean).map(String)
}
