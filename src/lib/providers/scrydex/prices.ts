import { asRecord, asRecords, type JsonRecord, pickNum, pickText } from '../lenient-readers'
import type { PriceOwner, ScrydexGame } from './game'

/**
 * Returns the prices of a card's variants, each with the name of its variant. For games with `hasCardPrices`,
 * the card's own prices follow.
 */
export function flattenCardPrices(
  game: Pick<ScrydexGame, 'variantField' | 'hasCardPrices'>,
  card: JsonRecord,
) {
  const ofVariants = asRecords(card.variants).flatMap((variant) =>
    asRecords(variant.prices).map(
      (entry): JsonRecord => ({ ...entry, [game.variantField]: entry.variant ?? variant.name ?? '' }),
    ),
  )
  return game.hasCardPrices ? [...ofVariants, ...asRecords(card.prices)] : ofVariants
}

/** Accepts both provider entries and stored rows. */
export const isGradedPrice = (price: JsonRecord) =>
  Boolean(price.company || price.grade) || pickText(price.type, price.price_type)?.toLowerCase() === 'graded'

/** Returns a string that identifies a row by these columns of its table's unique key. */
export const keyOf = (row: object, columns: string[]) =>
  JSON.stringify(columns.map((column) => (row as JsonRecord)[column]))

/**
 * Removes duplicate keys, which an upsert must not contain. An entry with a market price wins, then one with
 * a low price, then the later one.
 */
export function mergeByKey<Price extends { entry: JsonRecord; row: object }>(
  prices: Price[],
  columns: string[],
) {
  const kept = new Map<string, Price>()
  for (const price of prices) {
    const key = keyOf(price.row, columns)
    const rival = kept.get(key)
    if (!rival || scorePrice(price.entry) >= scorePrice(rival.entry)) kept.set(key, price)
  }
  return [...kept.values()]
}

/** Ranks price entries by the amounts that they have; 0 means none. */
export const scorePrice = (entry: JsonRecord) =>
  (pickNum(entry.market, entry.market_price) === null ? 0 : 2) +
  (pickNum(entry.low, entry.low_price) === null ? 0 : 1)

/**
 * Returns the columns that the price tables of all games share. Missing strings in the unique key are ""
 * instead of null.
 */
export const priceColumns = (entry: JsonRecord, { cardId }: PriceOwner) => ({
  scrydex_card_id: cardId,
  condition: pickText(entry.condition) ?? '',
  is_perfect: Boolean(entry.is_perfect),
  is_signed: Boolean(entry.is_signed),
  is_error: Boolean(entry.is_error),
  currency: pickText(entry.currency) ?? 'USD',
  raw_payload: entry,
})

export const gradeColumns = (entry: JsonRecord) => ({
  company: pickText(entry.company) ?? '',
  grade: pickText(entry.grade) ?? '',
})

export const UNGRADED_PRICE_KEY = [
  'scrydex_card_id',
  'variant_name',
  'condition',
  'price_type',
  'is_perfect',
  'is_signed',
  'is_error',
]
export const GRADED_PRICE_KEY = [...UNGRADED_PRICE_KEY, 'company', 'grade']

/** Returns a price row for Riftbound. Lorcana and One Piece add the grade. */
export function toDollarPriceRow(entry: JsonRecord, owner: PriceOwner) {
  const [day, week] = [trendOf(entry, 1), trendOf(entry, 7)]
  return {
    ...priceColumns(entry, owner),
    expansion_id: owner.expansionId ?? null,
    variant_name: pickText(entry.variant_name) ?? '',
    price_type: pickText(entry.type, entry.price_type) ?? '',
    low_usd: pickNum(entry.low, entry.low_price),
    market_usd: pickNum(entry.market, entry.market_price),
    trend_1d_price_change: pickNum(day.price_change),
    trend_1d_percent_change: pickNum(day.percent_change),
    trend_7d_price_change: pickNum(week.price_change),
    trend_7d_percent_change: pickNum(week.percent_change),
  }
}

export const toGradedDollarPriceRow = (entry: JsonRecord, owner: PriceOwner) => ({
  ...toDollarPriceRow(entry, owner),
  ...gradeColumns(entry),
})

function trendOf(entry: JsonRecord, days: number) {
  const trends = asRecord(entry.trends)
  return asRecord(trends[`days_${days}`] ?? trends[`${days}d`] ?? trends[days])
}
