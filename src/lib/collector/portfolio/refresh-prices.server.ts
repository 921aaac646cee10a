/*
 * Looks up a current reference price for each of the caller's holdings and saves those that
 * changed. Slabs and raw cards take separate paths, but both skip prices set by hand, resolve a
 * reference, round it and pass it to the same conditional write. Each path returns the name of a
 * counter, which the loop increments. Hand-set prices are guarded twice: on the holding as it was
 * read, and again in the update itself.
 */
import type { Caller } from '@/lib/backend/caller'
import { roundToCents } from './figures'
import type { MultiHolding } from './multi-holding'
import { rawPriceColumns, readMultiHoldings, slabPriceColumns } from './multi-holdings.server'
import { resolveGradedReference, resolveRawReference } from './reference-prices.server'

/**
 * The keys double as the names that the refresh functions return. Spread this object rather than
 * incrementing it, or counts would carry over to the next call.
 */
const NO_COUNTS = {
  updated: 0,
  unchanged: 0,
  unpriced: 0,
  ambiguousSkipped: 0,
  manualPreserved: 0,
  gradedUpdated: 0,
  gradedSkipped: 0,
}

/** The counter to increment for a refreshed holding; null if its write failed. */
type Counter = keyof typeof NO_COUNTS | null

export type RefreshCounts = typeof NO_COUNTS & { total: number }

/** Updates the saved prices and adds missing ones, but keeps those that the collector set by hand. */
export async function refreshPrices(caller: Caller): Promise<RefreshCounts> {
  const holdings = await readMultiHoldings(caller)
  const counts = { ...NO_COUNTS, total: holdings.length }
  // Holdings are handled one at a time. A lookup that throws ends the run, but prices stored
  // before it stay saved.
  for (const holding of holdings) {
    const refresh = holding.itemType === 'graded' ? refreshSlab : refreshRawCard
    const counter = await refresh(holding, caller)
    if (counter) counts[counter]++
  }
  return counts
}

/**
 * A manual source without a price doesn't count, so such a holding is priced again.
 */
const isSetByHand = (holding: MultiHolding) =>
  holding.referencePricePhp !== null && holding.referencePriceSource === 'manual'

async function refreshSlab(slab: MultiHolding, caller: Caller): Promise<Counter> {
  const { gradingCompany, grade } = slab
  // Comes before the check for a manual price, so an incomplete slab counts as skipped even if its
  // price was set by hand.
  if (!gradingCompany || !grade) return 'gradedSkipped'
  if (isSetByHand(slab)) return 'manualPreserved'
  const outcome = await resolveGradedReference({ ...slab, gradingCompany, grade })
  return outcome.kind === 'ok' ? storePrice(slab, roundToCents(outcome.php), caller) : 'gradedSkipped'
}

async function refreshRawCard(card: MultiHolding, caller: Caller): Promise<Counter> {
  if (isSetByHand(card)) return 'manualPreserved'
  const outcome = await resolveRawReference(card)
  if (outcome.kind === 'ok') return storePrice(card, roundToCents(outcome.php), caller)
  return outcome.kind === 'ambiguous' ? 'ambiguousSkipped' : 'unpriced'
}

async function storePrice(holding: MultiHolding, price: number, { supabase }: Caller): Promise<Counter> {
  // A holding without a price has null here, which never equals a number, so its first price is
  // always written.
  if (price === holding.referencePricePhp) return 'unchanged'
  const isSlab = holding.itemType === 'graded'
  const column = isSlab ? 'graded_reference_price' : 'reference_price'
  // A null source needs its own condition: in SQL, comparing null with 'manual' is not true, and
  // the row would be left out.
  const { data, error } = await supabase
    .from('portfolio_holdings')
    .update(isSlab ? slabPriceColumns(price, 'external') : rawPriceColumns(price, 'external'))
    .eq('id', holding.id)
    // The collector may have typed a price since the holding was read.
    .or(`${column}_php.is.null,${column}_source.is.null,${column}_source.neq.manual`)
    .select()
  if (error) {
    console.error(
      isSlab ? '[portfolio] graded refresh failed' : '[portfolio] refresh update failed',
      error.message,
    )
    return null
  }
  // No error and no row means that the conditions ruled the holding out after it was read.
  if (data.length === 0) return 'manualPreserved'
  return isSlab ? 'gradedUpdated' : 'updated'
}
