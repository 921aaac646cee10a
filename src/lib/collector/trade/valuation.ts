/*
 * Values both sides of a trade in pesos and compares them. Each item gets one estimate, from its
 * manual prices or its reference; the estimates and the cash are added up per side, and the
 * midpoints of the two totals decide the verdict. Separately, the items are counted by the source
 * of their estimate, which sets the confidence. Nothing is stored between calls, so `outlook` must
 * be given totals and coverage of the same two sides.
 */
import { pluralize } from '@/lib/base/pluralize'
import { formatWholePhp, readPositive } from '@/lib/catalogue/cards/external-price'
import type { TradeItem, TradeSide } from './trade-item'

/** Maximum difference in a fair trade, as a share of the larger side. */
const TOLERANCE = 0.08

/**
 * The bounds are either both numbers or both null, and they are null exactly when the source is
 * "none".
 */
export type ItemEstimate = {
  low: number | null
  high: number | null
  source: 'manual' | 'reference' | 'none'
}
export type SideTotals = { itemLow: number; itemHigh: number; cash: number; low: number; high: number }
export type TradeMode = { label: string; tone: 'insufficient' | 'smart' | 'manual' | 'mixed' }
export type PricingCoverage = { total: number; ref: number; man: number; none: number }

export type TradeVerdict = {
  verdict: string
  key: keyof typeof VERDICTS
  confidence: 'Low' | 'Medium' | 'High'
  confidenceReason: string
  diffPhp: number
  /** The side that could add value to balance the trade. */
  suggestedFrom: 'their' | 'your' | null
  /**
   * The bounds of the suggested amount are 10% below and above the difference, in whole pesos.
   * They are also filled in for a balanced trade, where `suggestedFrom` is null.
   */
  gapLow: number
  gapHigh: number
}

const VERDICTS = {
  insufficient: 'Insufficient data',
  review: 'Needs manual review',
  balanced: 'Fair / balanced',
  'favor-them': 'Favorable to them',
  'favor-you': 'Favorable to you',
}

export function itemEstimate({ manualLow, manualHigh, manualOverride, ref }: TradeItem): ItemEstimate {
  // A single value serves as both low and high.
  const low = readPositive(manualLow) ?? readPositive(manualHigh)
  // `low` has already fallen back to the high value, so `high` is null only if neither field holds
  // a usable amount.
  const high = readPositive(manualHigh) ?? low
  const hasManual = high !== null
  const hasReference = ref?.referenceAvailable && ref.lowPhp !== null && ref.highPhp !== null
  // A complete reference takes precedence over a manual price unless the item overrides it. An
  // override without a manual price has no effect.
  if (hasManual && (manualOverride || !hasReference)) return { low, high, source: 'manual' }
  if (hasReference) return { low: ref.lowPhp, high: ref.highPhp, source: 'reference' }
  return { low: null, high: null, source: 'none' }
}

/**
 * An unpriced item adds 0, so the totals alone don't reveal a missing price; `coverage` does. Cash
 * shifts both bounds equally: items of 180 to 220 with 100 in cash give 280 to 320.
 */
export function sideTotal(side: TradeSide): SideTotals {
  let itemLow = 0
  let itemHigh = 0
  for (const { low, high } of side.items.map(itemEstimate)) {
    itemLow += low ?? 0
    itemHigh += high ?? 0
  }
  const cash = readPositive(side.cash) ?? 0
  return { itemLow, itemHigh, cash, low: itemLow + cash, high: itemHigh + cash }
}

export const midpoint = ({ low, high }: SideTotals) => (low + high) / 2

export function coverage(your: TradeSide, their: TradeSide): PricingCoverage {
  const estimates = [...your.items, ...their.items].map(itemEstimate)
  const count = (wanted: ItemEstimate['source']) => estimates.filter(({ source }) => source === wanted).length
  return { total: estimates.length, ref: count('reference'), man: count('manual'), none: count('none') }
}

/**
 * Unpriced items don't change the mode once another item has a price: one reference and one
 * unpriced item still give "Smart Reference Mode".
 */
export function mixLabel(your: TradeSide, their: TradeSide): TradeMode {
  const { total, ref, man } = coverage(your, their)
  if (ref > 0 && man > 0) return { label: 'Mixed Reference Mode', tone: 'mixed' }
  if (ref > 0) return { label: 'Smart Reference Mode', tone: 'smart' }
  if (man > 0) return { label: 'Manual Estimate Mode', tone: 'manual' }
  return { label: total > 0 ? 'Insufficient Data' : 'Add items to begin', tone: 'insufficient' }
}

export function outlook(your: SideTotals, their: SideTotals, priced: PricingCoverage): TradeVerdict {
  const yours = midpoint(your)
  const theirs = midpoint(their)
  // `total` counts items only, so a trade of nothing but cash also ends here.
  if (priced.total === 0 || yours + theirs === 0) {
    return undecided('insufficient', 'Add items and prices to see a trade outlook.')
  }
  // Cash is part of the midpoint, so a side with cash but no priced item passes this check.
  if (yours === 0 || theirs === 0) return undecided('review', 'One side has no priced items yet.')

  const diffPhp = Math.abs(yours - theirs)
  const isBalanced = diffPhp <= TOLERANCE * Math.max(yours, theirs)
  // The side worth more is giving more away. With 500 on your side against 450, the trade favors
  // them, and the suggestion is that their side adds value.
  const key = isBalanced ? 'balanced' : yours > theirs ? 'favor-them' : 'favor-you'
  return {
    key,
    verdict: VERDICTS[key],
    ...confidenceOf(priced),
    diffPhp,
    suggestedFrom: isBalanced ? null : yours > theirs ? 'their' : 'your',
    gapLow: Math.round(diffPhp * 0.9),
    gapHigh: Math.round(diffPhp * 1.1),
  }
}

/**
 * The zero gap here means that nothing was compared, not that the sides are equal.
 */
function undecided(key: TradeVerdict['key'], confidenceReason: string): TradeVerdict {
  const noGap = { diffPhp: 0, suggestedFrom: null, gapLow: 0, gapHigh: 0 }
  return { key, verdict: VERDICTS[key], confidence: 'Low', confidenceReason, ...noGap }
}

/**
 * The weakest source decides: a single unpriced item makes the confidence low, even if all the
 * others have references.
 */
function confidenceOf({ none, man }: PricingCoverage): Pick<TradeVerdict, 'confidence' | 'confidenceReason'> {
  if (none > 0) {
    const confidenceReason = `${pluralize(none, 'item')} ${none === 1 ? 'has' : 'have'} no price entered.`
    return { confidence: 'Low', confidenceReason }
  }
  if (man > 0) {
    const confidenceReason = `${pluralize(man, 'item')} ${man === 1 ? 'uses' : 'use'} a manual estimate.`
    return { confidence: 'Medium', confidenceReason }
  }
  return { confidence: 'High', confidenceReason: 'All items priced from Holvane references.' }
}

export function fmtPhp(value: number | null): string {
  const pesos = readPositive(value)
  return pesos === null ? '—' : formatWholePhp(pesos)
}

/**
 * Equal bounds, or a single known one, are shown as one amount instead of a range.
 */
export function rangeText(low: number | null, high: number | null): string {
  return low !== null && high !== null && low !== high
    ? `${fmtPhp(low)}–${fmtPhp(high)}`
    : fmtPhp(low ?? high)
}

/**
 * Call this only for a verdict that names a side; a null `suggestedFrom` would end up in the text
 * as "null".
 */
export const gapText = ({ gapLow, gapHigh, suggestedFrom }: TradeVerdict) =>
  `Balance gap: ${fmtPhp(gapLow)}–${fmtPhp(gapHigh)} from ${suggestedFrom} side`
