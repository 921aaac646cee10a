import type { TablesInsert } from '@/lib/backend/database-types'
import { readPositive } from '@/lib/catalogue/cards/external-price'
import type { MarketReference } from '@/lib/catalogue/market-reference/market-reference'
import type { PickedCard } from '@/lib/listings/card-picker/picked-card'
import { MAX_PRICE } from '@/lib/listings/listing-price'
import type { PricingMode, UpdateMode } from '@/lib/listings/market-linked-pricing'

type Pricing = {
  card: PickedCard | null
  /** `null` unless the seller keeps the reference attached. */
  reference: MarketReference | null
  pricingMode: PricingMode
  percentage: number
  minFloor: string
  maxCeiling: string
  updateMode: UpdateMode
}

/**
 * Returns the columns for the card that a new listing follows, and for its pricing rule. The server adds the
 * card's market price.
 */
export function toMarketLinkColumns(pricing: Pricing): Partial<TablesInsert<'listings'>> {
  const { card, reference, pricingMode } = pricing
  return {
    market_reference_enabled: Boolean(card && reference),
    // The key is saved even if the listing follows no price, because it tells a First Edition from an
    // Unlimited print.
    market_reference_variant_key: (!card?.isOnlyVariant && card?.variantKey) || null,
    ...(card &&
      reference && {
        market_reference_card_id: reference.card_id,
        market_reference_variant: reference.variant,
      }),
    pricing_mode: pricingMode,
    ...(pricingMode === 'market_linked' &&
      (reference ? toPriceRule(pricing, reference) : { market_link_status: 'unsupported' })),
  }
}

function toPriceRule(pricing: Pricing, reference: MarketReference) {
  const { percentage, minFloor, maxCeiling } = pricing
  // A price that changes automatically needs a floor.
  const isLive =
    pricing.updateMode === 'live_auto_update' && Boolean(reference.card_id) && readPositive(minFloor) !== null
  return {
    market_link_percentage: percentage,
    market_link_min_floor: readLimit(minFloor),
    market_link_max_ceiling: readLimit(maxCeiling),
    market_link_status: 'active',
    market_link_update_mode: isLive ? 'live_auto_update' : 'compute_on_edit',
    auto_pricing_status: isLive ? 'active' : 'disabled',
  }
}

/**
 * Reads a floor or ceiling. Values outside the allowed price range are clamped, not rejected, because that
 * doesn't change their effect.
 */
function readLimit(text: string): number | null {
  return text ? Math.min(Math.max(Number(text), 0), MAX_PRICE) : null
}
