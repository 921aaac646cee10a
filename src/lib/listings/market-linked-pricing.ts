import { type Amount, readPositive } from '@/lib/catalogue/cards/external-price'
import { hasUsableReference, type MarketReference } from '@/lib/catalogue/market-reference/market-reference'

export const PERCENT_PRESETS = [75, 80, 85, 90, 95, 100, 105, 110] as const

export type PricingMode = 'fixed' | 'market_linked'
/** Whether the price is computed once, in the sell form, or follows the market automatically. */
export type UpdateMode = 'compute_on_edit' | 'live_auto_update'

const MARKETS: ReadonlyMap<string, { language: string; sourceBasis: string }> = new Map([
  ['pokemon', { language: 'english', sourceBasis: 'Supported aftermarket reference' }],
  ['one_piece', { language: 'japanese', sourceBasis: 'Supported Japanese market reference' }],
  ['gundam', { language: 'japanese', sourceBasis: 'Supported Japanese market reference' }],
  ['riftbound', { language: 'english', sourceBasis: 'Supported aftermarket reference' }],
  ['lorcana', { language: 'english', sourceBasis: 'Supported aftermarket reference' }],
])

export type MarketLinkedEligibility = {
  eligible: boolean
  /** Why the item isn't eligible, as shown to the seller. */
  reason: string | null
  /** Where the references of this game come from. */
  sourceBasis: string | null
}

type Item = {
  game: string
  language: string | null
  category: string
  ref: MarketReference | null
}

/** Whether the price of an item may follow the market. */
export function resolveMarketLinkedEligibility(item: Item): MarketLinkedEligibility {
  const reason = findObstacle(item)
  return { eligible: reason === null, reason, sourceBasis: MARKETS.get(item.game)?.sourceBasis ?? null }
}

// Returns the first obstacle, which is shown to the seller.
function findObstacle({ game, language, category, ref }: Item): string | null {
  if (MARKETS.get(game)?.language !== (language ?? '').toLowerCase()) {
    return 'Market-Linked Pricing is not available for this item yet.'
  }
  if (category === 'sealed') return 'Sealed products are not supported by Market-Linked Pricing yet.'
  if (category === 'slabs' && (game === 'one_piece' || game === 'gundam')) {
    return 'Slabs for this game are not supported by Market-Linked Pricing yet.'
  }
  if (!hasUsableReference(ref)) {
    return 'No reliable Holvane Market Reference was found for this item. Use Fixed Price.'
  }
  return null
}

type PriceRule = {
  referencePhp: Amount
  percentage: number
  minFloor: Amount
  maxCeiling: Amount
}

/**
 * Returns the listing price in whole pesos; `null` without a reference. If the ceiling is below the floor,
 * the ceiling applies.
 */
export function computeMarketLinkedPrice(rule: PriceRule): number | null {
  const reference = readPositive(rule.referencePhp)
  if (reference === null) return null
  const price = reference * (rule.percentage / 100)
  const raised = Math.max(price, readPositive(rule.minFloor) ?? 0)
  return Math.max(0, Math.round(Math.min(raised, readPositive(rule.maxCeiling) ?? Number.POSITIVE_INFINITY)))
}
