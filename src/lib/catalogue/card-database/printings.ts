import type { Json, Tables } from '@/lib/backend/database-types'
import { capitalize } from '@/lib/base/capitalize'
import { isRecord } from '@/lib/base/own-keys'
import { type CardImagePair, pickFrontImage } from '@/lib/catalogue/cards/provider-images'

// Scrydex has one record for each Lorcana or English One Piece card, while collectors buy printings: each
// finish of a card has its own picture and price.

export type PrintingRules = {
  /** Display names of printings, keyed by Scrydex's name in lower case. */
  labels: ReadonlyMap<string, string>
  /** Name, in lower case, of the printing to show first if a card has no normal one. */
  secondDefault: string
}

export type PrintedCard = { scrydex_id: string; images: Json; variants: Json }

export type PrintingPrice = Pick<
  Tables<'lorcana_scrydex_prices'>,
  | 'scrydex_card_id'
  | 'variant_name'
  | 'condition'
  | 'price_type'
  | 'company'
  | 'grade'
  | 'is_perfect'
  | 'is_signed'
  | 'is_error'
  | 'low_usd'
  | 'market_usd'
  | 'currency'
>

export const variantKey = (scrydexId: string, name: string | null | undefined) =>
  `${scrydexId}__${name?.trim() || 'base'}`

/** Returns the code that listings and holdings save for a printing. Without a name, it is the card's id. */
export const printingCode = (scrydexId: string, name: string | null) =>
  name ? variantKey(scrydexId, name) : scrydexId

/** Returns the display name of a printing: "Cold Foil" for coldFoil. */
export function labelPrinting(name: string | null | undefined, { labels }: PrintingRules): string | null {
  const trimmed = name?.trim()
  if (!trimmed) return null
  return (
    labels.get(trimmed.toLowerCase()) ??
    trimmed
      .replace(/[_-]+/g, ' ')
      .replace(/([a-z])([A-Z])/g, '$1 $2')
      .replace(/([A-Z]+)([A-Z][a-z])/g, '$1 $2')
      .split(/\s+/)
      .filter(Boolean)
      .map(capitalize)
      .join(' ')
  )
}

/** Returns the distinct names of a card's variants; null stands for one without a name. */
export const readVariantNames = (variants: Json) => [...new Set(nodesOf(variants).map(nameOf))]

/** Returns the names of a card's printings. A card without variants has a single printing without a name. */
export function listPrintingNames(variants: Json): (string | null)[] {
  const names = readVariantNames(variants)
  return names.length > 0 ? names : [null]
}

export function findVariantNode(variants: Json | undefined, name: string | null) {
  return name ? nodesOf(variants).find((node) => isSameName(nameOf(node), name)) : undefined
}

/** Returns a list of strings, even if the provider sent a single string; null if there are none. */
export function readTexts(value: Json | undefined): string[] | null {
  const entries = Array.isArray(value) ? value : typeof value === 'string' ? [value] : []
  const texts = entries.map((entry) => String(entry ?? '').trim()).filter(Boolean)
  return texts.length > 0 ? texts : null
}

const CONDITIONS = ['NM', 'LP', 'MP', 'HP', 'DM']

export function conditionRank(condition: string): number {
  const rank = CONDITIONS.indexOf(condition.toUpperCase())
  return rank === -1 ? CONDITIONS.length : rank
}

type PriceKind = Pick<
  PrintingPrice,
  'price_type' | 'company' | 'grade' | 'is_perfect' | 'is_signed' | 'is_error'
>

const isPlainCopy = (price: PriceKind) =>
  !price.company && !price.grade && !price.is_perfect && !price.is_signed && !price.is_error

export const isRawPrice = (price: PriceKind) => isPlainCopy(price) && price.price_type.toLowerCase() === 'raw'

/**
 * Returns the price of the best condition, even without an amount: that of a worse condition would be too
 * low.
 */
function bestRawPrice(prices: readonly PrintingPrice[], name: string | null): PrintingPrice | undefined {
  return prices
    .filter((price) => isRawPrice(price) && isSameName(price.variant_name, name))
    .sort((a, b) => conditionRank(a.condition) - conditionRank(b.condition))[0]
}

/** `prices` contains the prices of all the card's printings. */
export function describePrinting(
  card: PrintedCard,
  name: string | null,
  prices: readonly PrintingPrice[],
  rules: PrintingRules,
) {
  const { small, large } = pickVariantImages(card, name)
  const price = bestRawPrice(prices, name)
  return {
    variant_key: variantKey(card.scrydex_id, name),
    variant_name: name,
    variant_label: labelPrinting(name, rules),
    image_small: small,
    image_large: large,
    market_usd: price?.market_usd ?? null,
    low_usd: price?.low_usd ?? null,
    currency: price?.currency || 'USD',
  }
}

export type Printing = ReturnType<typeof describePrinting>

/** Returns all printings of a card, including those known only from their prices, and the one to show. */
export function choosePrinting(
  card: PrintedCard,
  prices: readonly PrintingPrice[],
  wanted: string | undefined,
  rules: PrintingRules,
) {
  const priced = prices.filter(isPlainCopy).map((price) => price.variant_name.trim())
  const names = [...new Set([...readVariantNames(card.variants), ...priced])].filter(Boolean)
  const all = (names.length > 0 ? names : [null]).map((name) => describePrinting(card, name, prices, rules))
  const selected =
    [wanted, 'normal', rules.secondDefault]
      .map((name) => all.find((printing) => name && isSameName(printing.variant_name, name)))
      .find(Boolean) ?? all[0]!
  const price = bestRawPrice(prices, selected.variant_name)
  const primary = price && {
    market_usd: price.market_usd,
    low_usd: price.low_usd,
    currency: selected.currency,
    variant_name: price.variant_name,
    variant_label: labelPrinting(price.variant_name, rules),
    condition: price.condition,
    price_type: price.price_type,
  }
  return { printing: { ...selected, all_variants: all }, primary: primary ?? null }
}

export type PrimaryPrintingPrice = NonNullable<ReturnType<typeof choosePrinting>['primary']>

/** Returns the printing's own pictures, else those of the card. */
function pickVariantImages({ images, variants }: PrintedCard, name: string | null): CardImagePair {
  const own = pickFrontImage(findVariantNode(variants, name)?.images)
  return own.small ? own : pickFrontImage(images)
}

const isSameName = (a: string | null, b: string | null) =>
  (a ?? '').trim().toLowerCase() === (b ?? '').trim().toLowerCase()

const nodesOf = (variants: Json | undefined) =>
  Array.isArray(variants) ? variants.map((node) => (isRecord(node) ? node : {})) : []

const nameOf = ({ name }: { name?: Json }) => (typeof name === 'string' && name.trim()) || null
