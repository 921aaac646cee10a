/*
 * Turns the price rows of a Riftbound card into a price choice in US dollars. The shared picker
 * selects one row, which supplies the amount, variant and condition; if it selects none, the
 * choice has no price.
 */
import type { Amount } from '@/lib/catalogue/cards/external-price'
import { pickPrimaryRiftboundPrice, primaryDisplayUsd } from '@/lib/catalogue/riftbound/riftbound-price'
import { type PriceChoice, withoutPrice } from './market-reference'

type RiftboundPriceRow = {
  variant_name: string
  condition: string
  price_type: string
  market_usd: Amount
  low_usd: Amount
}

export function chooseRiftboundPrice(
  scrydexId: string,
  card: { name: string | null } | null,
  prices: readonly RiftboundPriceRow[],
): PriceChoice {
  // A missing card costs only the name: its prices are still used.
  const name = card?.name ?? null
  const primary = pickPrimaryRiftboundPrice(prices)
  if (!primary) return withoutPrice(name, scrydexId)

  return {
    card_name: name,
    card_code: scrydexId,
    source_currency: 'USD',
    source_amount: primaryDisplayUsd(primary),
    variant: primary.variant_name,
    condition: primary.condition,
    type: primary.price_type || 'market',
  }
}
