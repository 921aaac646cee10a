/*
 * Shapes stored Pokémon cards and prices into the records that pages receive. `projectCard` swaps
 * the raw image and translation JSON for plain pictures and names, while `previewPrices` reduces a
 * card's prices to one primary price and one price per variant. A list item joins both results,
 * plus an amount in pesos. The public types derive from what these functions return, so a field
 * added to either reaches the list item as well.
 */
import type { Json, Tables } from '@/lib/backend/database-types'
import { groupBy } from '@/lib/base/group-by'
import { isRecord } from '@/lib/base/own-keys'
import { readPositive } from '@/lib/catalogue/cards/external-price'
import type { CardImagePair } from '@/lib/catalogue/cards/provider-images'
import { byPokemonPrint, pickPrimaryPokemonPrice } from './pokemon-primary-price'

/**
 * The columns of a card that pages need. Of `raw_payload`, which is large, only the two English names are
 * read.
 */
export const SAFE_CARD_COLS = `scrydex_id, holvane_card_id, name, number, printed_number, rarity, language,
  language_code, expansion_id, expansion_name, expansion_series, images, last_synced_at,
  name_en:raw_payload->translation->en->name,
  expansion_name_en:raw_payload->translation->en->expansion->name,
  set_name_en:expansion->translation->en->name` as const

export type StoredPokemonCard = Pick<
  Tables<'pokemon_scrydex_cards'>,
  | 'scrydex_id'
  | 'holvane_card_id'
  | 'name'
  | 'number'
  | 'printed_number'
  | 'rarity'
  | 'language'
  | 'language_code'
  | 'expansion_id'
  | 'expansion_name'
  | 'expansion_series'
  | 'images'
  | 'last_synced_at'
> & { name_en: Json; expansion_name_en: Json; set_name_en: Json }

/**
 * The JSON columns are taken out of `card` so that the spread doesn't pass them on. The set's name
 * from the `expansion` column wins over the one in `raw_payload`.
 */
export function projectCard({ images, name_en, expansion_name_en, set_name_en, ...card }: StoredPokemonCard) {
  const { small, large } = imageFromJson(images)
  return {
    ...card,
    name_en: readName(name_en),
    expansion_name_en: readName(set_name_en) ?? readName(expansion_name_en),
    image_small: small,
    image_large: large,
  }
}

export type PokemonPublicCard = ReturnType<typeof projectCard>

/**
 * A blank text or a value that isn't text becomes null, so that `??` can move on to the next
 * source.
 */
const readName = (value: Json) => (typeof value === 'string' && value.trim()) || null

/** Returns the front picture. The provider sends a list of sides, one record, or one per language. */
export function imageFromJson(images: Json | undefined): CardImagePair {
  if (Array.isArray(images)) {
    // Without a side marked as front, the first one is used. An empty list gives null for both
    // sizes.
    return pickImg(images.find((side) => isRecord(side) && side.type === 'front') ?? images[0])
  }
  const own = pickImg(images)
  // `large` falls back to `small`, so it is null only when the record itself has no picture. Only
  // then are the nested records tried, in the order of the keys below.
  if (own.large || !isRecord(images)) return own
  return (
    ['en', 'default', 'ja', 'front'].map((key) => imageFromJson(images[key])).find(({ large }) => large) ??
    own
  )
}

function pickImg(image: Json | undefined): CardImagePair {
  // Skips missing and empty addresses, so the next size gets its turn.
  const firstOf = (...sizes: string[]) =>
    sizes
      .map((size) => isRecord(image) && image[size])
      .find((url): url is string => typeof url === 'string' && url !== '')
  // A record with only `medium` uses it for both sizes. One with only `small` uses that as `large`
  // too, but one with only `large` leaves `small` null.
  const small = firstOf('small', 'medium', 'url') ?? null
  return { small, large: firstOf('large', 'medium', 'url') ?? small }
}

export const isGraded = (priceType: string) => priceType.toLowerCase() === 'graded'

type PreviewPrice = Pick<
  Tables<'pokemon_scrydex_prices'>,
  'variant' | 'condition' | 'price_type' | 'market_price' | 'currency' | 'last_synced_at'
>

/** Returns the price details that a card's tile shows. */
export function previewPrices(prices: readonly PreviewPrice[]) {
  const ungraded = prices.filter((price) => !isGraded(price.price_type))
  // The primary price is picked from all ungraded prices, even those without an amount, whereas
  // `variants` below draws only on prices with a positive amount. That filter is what allows
  // `market_price!` further down.
  const primary = pickPrimaryPokemonPrice(ungraded)
  const priced = ungraded.filter((price) => readPositive(price.market_price))
  const variants = [...groupBy(priced, (price) => price.variant).values()]
    .map((ofVariant) => pickPrimaryPokemonPrice(ofVariant)!)
    .sort(byPokemonPrint)
  // `last_priced_at` looks at graded prices too, and takes the last of the sorted texts. The
  // currency is null without a primary price, but USD when that price names none.
  return {
    primary_market_price: primary?.market_price ?? null,
    primary_market_currency: primary && (primary.currency || 'USD'),
    primary_market_variant: primary?.variant ?? null,
    primary_market_condition: primary?.condition ?? null,
    has_raw_prices: ungraded.length > 0,
    has_graded_prices: prices.length > ungraded.length,
    last_priced_at:
      prices
        .flatMap((price) => price.last_synced_at ?? [])
        .sort()
        .at(-1) ?? null,
    variants: variants.map(({ variant, condition, market_price, currency }) => ({
      variant,
      condition,
      market_price: market_price!,
      currency: currency || 'USD',
    })),
  }
}

export type PokemonCardListItem = PokemonPublicCard &
  ReturnType<typeof previewPrices> & { primary_market_php: number | null }

export type PokemonPublicPrice = {
  scrydex_card_id: string
  holvane_card_id: string | null
  variant: string
  condition: string
  /**
   * Holds the `price_type` column, which the queries rename to `type`.
   */
  type: string
  company: string
  grade: string
  is_perfect: boolean
  is_signed: boolean
  is_error: boolean
  low_price: number | null
  market_price: number | null
  currency: string
  last_synced_at: string | null
}

export type PokemonPriceHistoryRow = PokemonPublicPrice & { date: string }

/** A yen price is converted with `jpyToPhp`, a dollar price with `rate`. */
export type PokemonFx = {
  rate: number | null
  source: string | null
  synced_at: string | null
  jpyToPhp: number | null
  jpyToPhpSource: 'manual' | 'auto' | 'fallback'
}
