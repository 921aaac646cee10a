import type { Tables } from '@/lib/backend/database-types'

/** A One Piece card as the deck tools and the simulator see it, wherever it was found. */
export type NormalizedCard = {
  name: string
  cardCode: string
  set: string | null
  type: string | null
  cost: number | null
  color: string | null
  counter: number | null
  power: number | null
  rarity: string | null
  /** The card's traits as one text. */
  family: string | null
  effect: string | null
  image: string | null
  /** Always the same address as `image`; both names are in use. */
  imageUrl: string | null
  /** Our own stored copy of the image; only cards from our catalogue have one. */
  holvaneImageUrl?: string | null
  source: 'optcgapi'
}

/** The columns of a catalogue row that a card is made from. */
export type DozadCardColumns = Pick<
  Tables<'dozad_cards'>,
  | 'code'
  | 'name'
  | 'set_code'
  | 'type'
  | 'cost'
  | 'color'
  | 'counter'
  | 'power'
  | 'rarity'
  | 'traits'
  | 'effect'
  | 'image_url'
  | 'holvane_image_url'
>

/**
 * The catalogue key of a typed code. The deck-list parser has a function of the same name with other rules
 * (it fills up zeros, this one never does): a code cleaned by one must not be compared with the other's.
 */
export function normalizeCardCode(text: string | null | undefined): string {
  if (!text) return ''
  const cleaned = text
    .replace(/[\u2010-\u2015\u2212]/g, '-')
    .replace(/\s+/g, ' ')
    .trim()
    .toUpperCase()
  const code = /\b([A-Z]{2,4}\d{2,3})[ -]*(\d{2,4})\b/.exec(cleaned)
  return code ? `${code[1]}-${code[2]}` : cleaned.replaceAll(' ', '-')
}

export function dozadCardToNormalized(row: DozadCardColumns): NormalizedCard {
  const image = row.holvane_image_url || row.image_url || null
  return {
    name: row.name,
    cardCode: row.code,
    set: row.set_code,
    type: row.type,
    cost: row.cost,
    color: row.color,
    counter: row.counter,
    power: row.power,
    rarity: row.rarity,
    family: row.traits.join(' / ') || null,
    effect: row.effect,
    image,
    imageUrl: image,
    holvaneImageUrl: row.holvane_image_url || null,
    source: 'optcgapi',
  }
}
