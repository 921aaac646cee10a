import { pickPrimaryPokemonPrice } from '@/lib/catalogue/pokemon/pokemon-primary-price'
import { normVariantKey } from '@/lib/catalogue/pokemon/pokemon-variants'

/** A price in dollars, above 0. */
export type PriceRow = {
  scrydex_card_id: string
  variant: string
  condition: string
  market_price: number
  last_synced_at: string | null
}

/** The best raw prices and the best PSA 10 prices, by Scrydex id. A card has one of each kind per print. */
export type BestPriceMaps = { rawMap: Map<string, PriceRow[]>; psa10Map: Map<string, PriceRow[]> }

export const emptyPriceMaps = (): BestPriceMaps => ({ rawMap: new Map(), psa10Map: new Map() })

export function keepBestRaw({ rawMap }: BestPriceMaps, rows: readonly PriceRow[]) {
  keepBest(rawMap, rows, pickPrimaryPokemonPrice)
}

export function keepBestPsa10({ psa10Map }: BestPriceMaps, rows: readonly PriceRow[]) {
  keepBest(psa10Map, rows, pickHighest)
}

const isSamePrint = (one: PriceRow, other: PriceRow) =>
  normVariantKey(one.variant) === normVariantKey(other.variant)
const pickHighest = (rows: readonly PriceRow[]) =>
  rows.toSorted((a, b) => b.market_price - a.market_price)[0] ?? null

function keepBest(
  map: Map<string, PriceRow[]>,
  rows: readonly PriceRow[],
  pick: (rows: readonly PriceRow[]) => PriceRow | null,
) {
  for (const row of rows) {
    const held = map.get(row.scrydex_card_id) ?? []
    const best = pick([...held.filter((other) => isSamePrint(other, row)), row])
    map.set(row.scrydex_card_id, [
      ...held.filter((other) => !isSamePrint(other, row)),
      ...(best ? [best] : []),
    ])
  }
}

/**
 * Returns a card's raw price and its slab price, both for the same print: a First Edition in a slab says
 * nothing about the value of an Unlimited.
 *
 * If a print has no slab price of its own, a slab price that names no print is used. Without either, the
 * print isn't considered.
 */
export function pairPrices(raws: readonly PriceRow[], slabs: readonly PriceRow[]) {
  const slabOf = (raw: PriceRow) =>
    slabs.find((slab) => isSamePrint(slab, raw)) ?? slabs.find((slab) => !normVariantKey(slab.variant))
  const raw = pickPrimaryPokemonPrice(raws.filter(slabOf))
  const psa10 = raw && slabOf(raw)
  return psa10 ? { raw, psa10 } : null
}

export function countCards({ rawMap, psa10Map }: BestPriceMaps) {
  const both = [...psa10Map.keys()].filter((id) => rawMap.has(id)).length
  return { both, rawOnly: rawMap.size - both, psa10Only: psa10Map.size - both }
}
