import type { Database } from '@/lib/backend/database-types'
import { groupBy } from '@/lib/base/group-by'
import { sumOf } from '@/lib/base/sum-of'
import { totalGain } from './figures'
import type { PortfolioGame, ReferenceSource } from './holding-terms'

export type MultiHoldingRow = Database['public']['Tables']['portfolio_holdings']['Row']
export type MultiHolding = ReturnType<typeof toMultiHolding>
export type MultiTotals = ReturnType<typeof totalHoldings>
export type GameTotals = { count: number; valuePhp: number; costPhp: number; pricedCount: number }
export type MultiPortfolio = {
  holdings: MultiHolding[]
  totals: MultiTotals
  byGame: Partial<Record<PortfolioGame, GameTotals>>
}

export function toMultiHolding(row: MultiHoldingRow) {
  const isSlab = row.item_type === 'graded'
  // A slab's row may also contain a raw price, which says nothing about the slab's worth.
  const [price, source, capturedAt] = isSlab
    ? [
        row.graded_reference_price_php,
        row.graded_reference_price_source,
        row.graded_reference_price_captured_at,
      ]
    : [row.reference_price_php, row.reference_price_source, row.reference_price_captured_at]
  const estimatedValuePhp = price === null ? null : price * row.quantity
  const totalCostPhp = row.cost_basis_php === null ? null : row.cost_basis_php * row.quantity
  return {
    id: row.id,
    game: row.game as PortfolioGame,
    cardCode: row.card_code,
    cardName: row.card_name,
    setCode: row.set_code,
    cardNumber: row.card_number,
    rarity: row.rarity,
    language: row.language,
    imageUrl: row.image_url,
    variantKey: row.variant_key,
    condition: row.condition,
    quantity: row.quantity,
    acquiredAt: row.acquired_at,
    notes: row.notes,
    createdAt: row.created_at,
    itemType: isSlab ? ('graded' as const) : ('raw' as const),
    gradingCompany: row.grading_company,
    grade: row.grade,
    gradeDesignation: row.grade_designation,
    certNumber: row.cert_number,
    costBasisPhp: row.cost_basis_php,
    totalCostPhp,
    referencePricePhp: price,
    referencePriceSource: source as ReferenceSource | null,
    referencePriceCapturedAt: capturedAt,
    estimatedValuePhp,
    gainPhp: estimatedValuePhp === null || totalCostPhp === null ? null : estimatedValuePhp - totalCostPhp,
    gradedReferencePricePhp: row.graded_reference_price_php,
    gradedReferencePriceSource: row.graded_reference_price_source as ReferenceSource | null,
    gradedReferencePriceCapturedAt: row.graded_reference_price_captured_at,
    sourceAnomaly: null as { beatenBy: string } | null,
  }
}

const valueOfAll = (holdings: readonly MultiHolding[]) =>
  sumOf(holdings, (holding) => holding.estimatedValuePhp)

export function totalHoldings(holdings: readonly MultiHolding[]) {
  const raw = holdings.filter(({ itemType }) => itemType === 'raw')
  const slabs = holdings.filter(({ itemType }) => itemType === 'graded')
  const pricedItems = holdings.filter(({ estimatedValuePhp }) => estimatedValuePhp !== null).length
  const estimatedValuePhp = valueOfAll(holdings)
  const costBasisPhp = sumOf(holdings, (holding) => holding.totalCostPhp)
  const captureTimes = holdings.flatMap((holding) => holding.referencePriceCapturedAt ?? [])
  return {
    count: holdings.length,
    pricedItems,
    unpricedItems: holdings.length - pricedItems,
    rawCount: raw.length,
    gradedCount: slabs.length,
    rawValuePhp: valueOfAll(raw),
    gradedValuePhp: valueOfAll(slabs),
    estimatedValuePhp,
    costBasisPhp,
    ...totalGain(holdings),
    latestReferenceCapturedAt: captureTimes.sort().at(-1) ?? null,
  }
}

export function toMultiPortfolio(holdings: MultiHolding[]): MultiPortfolio {
  const byGame: MultiPortfolio['byGame'] = {}
  for (const [game, ofGame] of groupBy(holdings, (holding) => holding.game)) {
    const { count, estimatedValuePhp, costBasisPhp, pricedItems } = totalHoldings(ofGame)
    byGame[game] = { count, valuePhp: estimatedValuePhp, costPhp: costBasisPhp, pricedCount: pricedItems }
  }
  return { holdings, totals: totalHoldings(holdings), byGame }
}
