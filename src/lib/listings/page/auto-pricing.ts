import type { Tables } from '@/lib/backend/database-types'

type AutoPricing = {
  market_link_update_mode: string | null
  auto_pricing_status: string | null
  auto_pricing_pause_reason: string | null
}

type Tone = 'neutral' | 'good' | 'warn'

/** Describes the state of a market-linked price to its seller. */
export function describeAutoPricing(listing: AutoPricing): {
  isLive: boolean
  label: string
  tone: Tone
  warning: string | null
} {
  const isLive = listing.market_link_update_mode === 'live_auto_update'
  const status = listing.auto_pricing_status
  const [label, tone] = chooseLabel(isLive, status ?? '')
  return { isLive, label, tone, warning: chooseWarning(status, listing.auto_pricing_pause_reason) }
}

function chooseLabel(isLive: boolean, status: string): [label: string, tone: Tone] {
  if (!isLive) return ['Compute on edit', 'neutral']
  if (status === 'active') return ['Live auto-update: On', 'good']
  if (status === 'price_swing_review') return ['Paused — needs review', 'warn']
  if (status.startsWith('paused')) return ['Paused', 'warn']
  return ['Disabled', 'neutral']
}

function chooseWarning(status: string | null, reason: string | null): string | null {
  if (status === 'active') return null
  if (status === 'price_swing_review') {
    return 'Auto-update paused because the reference price changed significantly. Please review.'
  }
  return reason
}

type LinkedPrice = Pick<Tables<'listings'>, 'price' | 'market_reference_php' | 'market_link_percentage'>

/**
 * Whether the price is still the chosen percentage of the reference. A floor or a price typed later can be
 * far higher, and buyers must not mistake such a price for one that follows the market.
 */
export function isPricedByReference(listing: LinkedPrice): boolean {
  const { price, market_reference_php: reference, market_link_percentage: percentage } = listing
  if (reference === null || percentage === null) return false
  return Math.abs(price - (reference * percentage) / 100) < 1
}
