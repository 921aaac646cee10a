import { type Amount, readPositive } from '@/lib/catalogue/cards/external-price'
import { pokemonConditionRank, pokemonEditionRank } from './pokemon-primary-price'

/** A print of a card, such as normal or reverse holofoil, with its price. */
export type PokemonPricedVariant = {
  variant: string
  condition: string | null
  market_price: number | null
  low_price: number | null
  currency: string
}

type PriceRow = {
  variant: string | null
  condition: string | null
  market_price: Amount
  low_price: Amount
  currency: string | null
}

/** Returns the prints that have an ungraded price, each with the price of its best condition. */
export function findPricedVariants(prices: readonly PriceRow[]): PokemonPricedVariant[] {
  const found = new Map<string, PokemonPricedVariant>()
  for (const { variant, condition, currency, ...price } of prices) {
    const name = variant?.trim()
    const market_price = readPositive(price.market_price)
    const low_price = readPositive(price.low_price)
    if (!variant || !name || (market_price === null && low_price === null)) continue
    const known = found.get(name)
    if (known && pokemonConditionRank(known.condition) <= pokemonConditionRank(condition)) continue
    found.set(name, { variant, condition, market_price, low_price, currency: currency || 'USD' })
  }
  return [...found.values()]
}

/**
 * Normalises a variant's name, which links and old listings spell in many ways: "Reverse Holofoil" and
 * reverseHolofoil both become "reverseholofoil".
 */
export function normVariantKey(name: string | null | undefined): string {
  return (name ?? '').toLowerCase().replace(/[^a-z0-9]/g, '')
}

/** Sorts the variants for sellers to choose from: the prints that they most often own come first. */
export function sortVariants(variants: readonly PokemonPricedVariant[]): PokemonPricedVariant[] {
  return [...variants].sort(
    (a, b) =>
      rankOf(a.variant) - rankOf(b.variant) || pokemonEditionRank(a.variant) - pokemonEditionRank(b.variant),
  )
}

function rankOf(variant: string): number {
  const name = normVariantKey(variant)
  if (name === 'unlimitedholofoil') return 0
  if (name === 'holofoil') return 1
  if (name === 'normal') return 2
  if (!name.includes('holo')) return 6
  if (name.includes('firstedition')) return 3
  return name.includes('reverse') ? 5 : 4
}
