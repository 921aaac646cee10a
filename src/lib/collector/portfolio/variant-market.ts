import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import { describeTrend, type PricePoint } from '@/lib/catalogue/price-pages/price-trend'
import { variantKeyOf } from '@/lib/discovery/price-alerts/alert-rule'

export type CatalogueCard = {
  code: string
  name: string
  set_code: string | null
  rarity: string | null
  image_url: string | null
  holvane_image_url: string | null
}
export type PriceTile = {
  card_id: string
  rarity_section: string
  yuyutei_variant_index: number
  price_jpy: number | null
  yuyutei_image_url: string | null
}

/** Cards by code, tiles by variant key. */
export type Catalogue = { cards: Map<string, CatalogueCard>; tiles: Map<string, PriceTile> }

export type Liquidity = {
  liquidity: 'high' | 'medium' | 'low'
  liquidityListings: number
  liquiditySales: number
}

export type Trend = 'bullish' | 'bearish' | 'neutral'

type Variant = { card_code: string; rarity_section: string; variant_index: number }

export function describeVariant(variant: Variant, { cards, tiles }: Catalogue) {
  const card = cards.get(variant.card_code)
  const tile = tiles.get(variantKeyOf(variant))
  return {
    name: card?.name ?? variant.card_code,
    setCode: card?.set_code ?? null,
    imageUrl: tile?.yuyutei_image_url || resolveCardImage(card),
    tileJpy: tile?.price_jpy ?? null,
  }
}

export function gradeLiquidity(listings: number, sales: number): Liquidity {
  const score = listings + 2 * sales
  const liquidity = score >= 10 ? 'high' : score >= 3 ? 'medium' : 'low'
  return { liquidity, liquidityListings: listings, liquiditySales: sales }
}

/** Returns a variant's price and its changes, for a holding or a watch. */
export function valueVariant(tileJpy: number | null, history: readonly PricePoint[], now: number) {
  const { currentJpy, ath, atl, action } = describeTrend(tileJpy, history, now)
  return {
    currentJpy,
    ath,
    atl,
    moves: action,
    /**
     * How far the price is below its all-time high, in per cent; negative if it is above. The division comes
     * last, so that 800 against 1000 is exactly 20.
     */
    belowAth: currentJpy !== null && ath ? ((ath.price - currentJpy) * 100) / ath.price : null,
    intel: gradeTrend(action.d7 ?? 0, action.d30 ?? 0),
  }
}

function gradeTrend(pct7d: number, pct30d: number): Trend {
  if (pct7d >= 5 && pct30d >= 3) return 'bullish'
  return pct7d <= -5 && pct30d <= -3 ? 'bearish' : 'neutral'
}
