/*
 * Chooses the one price that stands for a Riftbound card. Rows without a positive amount drop out;
 * the others are compared by type, then condition, then variant, and by amount only if all three
 * tie. Each ranking first reduces its text to lower-case letters, so spelling variants such as
 * "N.M." and "nm" count as the same.
 */
import { type Amount, readPositive } from '@/lib/catalogue/cards/external-price'

/** A saved price row, or one whose fields a page has renamed. */
export type RiftboundPrice = {
  price_type?: string | null
  type?: string | null
  condition?: string | null
  variant_name?: string | null
  variant?: string | null
  market_usd?: Amount
  market_price?: Amount
  low_usd?: Amount
  low_price?: Amount
}

const lettersOf = (text: string | null | undefined) => (text ?? '').toLowerCase().replace(/[^a-z]/g, '')

// In all three rankings, 0 is best.

export function rbPriceTypeRank(type: string | null | undefined): number {
  const name = lettersOf(type)
  if (name === 'raw') return 0
  // An unnamed type ranks behind "raw", but ahead of any other named type.
  return name === '' ? 1 : 5
}

/**
 * Keys must be lower-case letters only, since they are looked up after `lettersOf`. "Near Mint"
 * becomes "nearmint", which isn't listed and ranks 8, behind damaged cards.
 */
const CONDITION_RANKS = new Map([
  ['nm', 0],
  ['m', 0],
  ['mint', 0],
  ['lp', 1],
  ['mp', 2],
  ['hp', 3],
  ['dm', 4],
  ['dmg', 4],
  ['damaged', 4],
])

export function rbConditionRank(condition: string | null | undefined): number {
  return CONDITION_RANKS.get(lettersOf(condition)) ?? 8
}

/**
 * Exact names are tested before partial ones, and "normal" before "foil": "Normal Foil" ranks 2,
 * "Reverse Foil" 3. An unnamed variant ranks last, even behind unknown names at 5.
 */
export function rbVariantRank(variant: string | null | undefined): number {
  const name = lettersOf(variant)
  if (name === '') return 9
  if (name === 'normal') return 0
  if (name === 'foil') return 1
  if (name.includes('normal')) return 2
  return name.includes('foil') ? 3 : 5
}

export const marketOf = (price: RiftboundPrice) => readPositive(price.market_usd ?? price.market_price)
export const lowOf = (price: RiftboundPrice) => readPositive(price.low_usd ?? price.low_price)

export function primaryDisplayUsd(price: RiftboundPrice | null): number | null {
  // The market price takes precedence; the low price steps in if there is no positive market
  // price.
  return price && (marketOf(price) ?? lowOf(price))
}

/** Returns the price row to use wherever a card is shown with a single price. */
export function pickPrimaryRiftboundPrice<Price extends RiftboundPrice>(
  prices: readonly Price[],
): Price | null {
  const amountOf = (price: Price) => primaryDisplayUsd(price) ?? 0
  // `filter` makes a new array, so sorting leaves the caller's list as it was.
  const [primary] = prices
    .filter((price) => amountOf(price) > 0)
    .sort(
      (a, b) =>
        rbPriceTypeRank(a.price_type ?? a.type) - rbPriceTypeRank(b.price_type ?? b.type) ||
        rbConditionRank(a.condition) - rbConditionRank(b.condition) ||
        rbVariantRank(a.variant_name ?? a.variant) - rbVariantRank(b.variant_name ?? b.variant) ||
        amountOf(b) - amountOf(a),
    )
  return primary ?? null
}
