import { pickPrimaryPokemonPrice } from '@/lib/catalogue/pokemon/pokemon-primary-price'

/** A price in dollars, above 0. */
export type PriceRow = {
  scrydex_card_id: string
  variant: string
  condition: string
  market_price: number
  last_synced_at: string | null
}

/** Each card's raw and PSA 10 reference, by Scrydex id. */
export type BestPriceMaps = { rawMap: Map<string, PriceRow>; psa10Map: Map<string, PriceRow> }

export const emptyPriceMaps = (): BestPriceMaps => ({ rawMap: new Map(), psa10Map: new Map() })

export function keepBestRaw({ rawMap }: BestPriceMaps, rows: readonly PriceRow[]) {
  for (const row of rows) {
    const held = rawMap.get(row.scrydex_card_id)
    const best = pickPrimaryPokemonPrice(held ? [held, row] : [row])
    if (best) rawMap.set(row.scrydex_card_id, best)
  }
}

export function keepBestPsa10({ psa10Map }: BestPriceMaps, rows: readonly PriceRow[]) {
  for (const row of rows) {
    const heldPrice = psa10Map.get(row.scrydex_card_id)?.market_price ?? 0
    if (row.market_price > heldPrice) psa10Map.set(row.scrydex_card_id, row)
  }
}

export function countCards({ rawMap, psa10Map }: BestPriceMaps) {
  const both = [...psa10Map.keys()].filter((id) => rawMap.has(id)).length
  return { both, rawOnly: rawMap.size - both, psa10Only: psa10Map.size - both }
}
