/**
 * Turns three nullable listing columns into a label with its tone and an optional warning.
 * `describeAutoPricing` hands the status to two separate choosers: the label depends on the update
 * mode as well, the warning does not.
 */
type AutoPricing = {
  market_link_update_mode: string | null
  auto_pricing_status: string | null
  auto_pricing_pause_reason: string | null
}

type Tone = 'neutral' | 'good' | 'warn'

/** The state of a market-linked price, as its seller reads it. */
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
  // `price_swing_review` lacks this prefix, so it needs its own case above. A null status arrives
  // here as an empty string and falls through to Disabled.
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
