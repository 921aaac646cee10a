/**
 * Turns the outcome of a pricing rule, either a stored price or a reason for having none, into the
 * flat record that the trade valuation reads. The peso amount decides availability: without one,
 * the record gives a reason and asks for a manual estimate. The low and high bounds are derived
 * from that single amount, 10% to either side.
 */
const RANGE_SPREAD = 0.1

export type TradeReference = {
  referenceAvailable: boolean
  referenceSourceLabel: string | null
  phpEstimate: number | null
  lowPhp: number | null
  highPhp: number | null
  currency: 'JPY' | 'USD' | null
  sourceAmount: number | null
  fxRate: number | null
  sourceConfidence: 'medium' | null
  reasonIfUnavailable: string | null
  manualEstimateRequired: boolean
  ruleApplied: string
  localSalesCount: number
  activeListingsCount: number
  debug: {
    matchedTable: string | null
    matchedRowId: string | null
    matchedVariantKey: string | null
    reason: string
  }
}

/** The result of a pricing rule that finds no price. */
export type NoPrice = { rule: string; reason: string }
export type StoredPrice = Pick<TradeReference, 'currency' | 'sourceAmount' | 'fxRate' | 'debug'> & {
  rule: string
  label: string
  php: number | null
}

type LocalCounts = Pick<TradeReference, 'localSalesCount' | 'activeListingsCount'>

export function rangeAround(php: number | null) {
  if (php === null || !Number.isFinite(php) || php <= 0) return { lowPhp: null, highPhp: null }
  // Rounds to whole pesos but never below 1, so 200 gives 180 and 220, while 0.4 gives 1 and 1.
  const wholePesos = (factor: number) => Math.max(1, Math.round(php * factor))
  return { lowPhp: wholePesos(1 - RANGE_SPREAD), highPhp: wholePesos(1 + RANGE_SPREAD) }
}

export function toTradeReference(
  outcome: NoPrice | StoredPrice,
  counts: LocalCounts,
  askedVariantKey: string | undefined,
): TradeReference {
  // Only a stored price has a label, which tells the two outcomes apart.
  const price = 'label' in outcome ? outcome : null
  // A stored price brings no reason of its own. If its peso amount is null, the record keeps the
  // currency and source amount but counts as unavailable.
  const reason = 'reason' in outcome ? outcome.reason : 'FX rate missing.'
  const php = price?.php ?? null
  return {
    referenceAvailable: php !== null,
    referenceSourceLabel: price?.label ?? null,
    phpEstimate: php,
    ...rangeAround(php),
    currency: price?.currency ?? null,
    sourceAmount: price?.sourceAmount ?? null,
    fxRate: price?.fxRate ?? null,
    sourceConfidence: price ? 'medium' : null,
    reasonIfUnavailable: php === null ? reason : null,
    manualEstimateRequired: php === null,
    ruleApplied: outcome.rule,
    ...counts,
    debug: price?.debug ?? {
      matchedTable: null,
      matchedRowId: null,
      matchedVariantKey: askedVariantKey ?? null,
      reason,
    },
  }
}
