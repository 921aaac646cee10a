/*
 * Merges two separately loaded parts of a portfolio, the One Piece prints and the holdings of the
 * multi-game list, into one set of totals. Both are first brought to a common item shape for
 * counting and finding the top item, while most sums are taken from totals that each part already
 * carries.
 */
import { totalGain } from './figures'
import { PORTFOLIO_GAMES, type PortfolioGame } from './holding-terms'
import type { MultiHolding, MultiPortfolio } from './multi-holding'
import type { PortfolioSummary } from './summary'

export type ValuedItem = { name: string; game: PortfolioGame; valuePhp: number }
export type CombinedPortfolio = ReturnType<typeof combine>

export const toValuedItem = (holding: MultiHolding): ValuedItem => ({
  name: holding.cardName,
  game: holding.game,
  valuePhp: holding.estimatedValuePhp ?? 0,
})

/** Returns the most valuable item; of equal ones, the first. */
export const findTopItem = (items: ValuedItem[]) => [...items].sort((a, b) => b.valuePhp - a.valuePhp)[0]

/**
 * Counts only null: a cost of 0 is a known cost.
 */
export const countWithoutCost = (holdings: { costBasisPhp: number | null }[]) =>
  holdings.filter((holding) => holding.costBasisPhp === null).length

export const countAnomalies = (holdings: MultiHolding[]) =>
  holdings.filter((holding) => holding.sourceAnomaly).length

/**
 * Combines the One Piece prints (`summary`) with all other holdings (`multi`). Missing data counts as empty.
 */
export function combine(summary: PortfolioSummary | undefined, multi: MultiPortfolio | undefined) {
  const prints = summary?.holdings ?? []
  const others = multi?.holdings ?? []
  // Enters three figures below: the total, the raw value and the share of One Piece. Prints never
  // count towards the slab value.
  const printsPhp = summary?.totals.currentPhp ?? 0
  const items: ValuedItem[] = [
    ...prints.map(({ name, currentPhp }) => ({ name, game: 'one_piece' as const, valuePhp: currentPhp })),
    ...others.map(toValuedItem),
  ]
  // `itemCount` counts holdings, not copies. The gain covers only holdings whose gain is known, so
  // it need not equal `totalPhp` minus `costPhp`. `top` is undefined if nothing has a value above
  // 0, and games without value are left out.
  return {
    itemCount: items.length,
    totalPhp: printsPhp + (multi?.totals.estimatedValuePhp ?? 0),
    costPhp: (summary?.totals.costBasisPhp ?? 0) + (multi?.totals.costBasisPhp ?? 0),
    ...totalGain([...prints, ...others]),
    rawPhp: printsPhp + (multi?.totals.rawValuePhp ?? 0),
    slabPhp: multi?.totals.gradedValuePhp ?? 0,
    unpricedItems: multi?.totals.unpricedItems ?? 0,
    withoutCost: countWithoutCost([...prints, ...others]),
    anomalies: countAnomalies(others),
    top: findTopItem(items.filter((item) => item.valuePhp > 0)),
    games: PORTFOLIO_GAMES.map((game) => ({
      game,
      valuePhp: (multi?.byGame[game]?.valuePhp ?? 0) + (game === 'one_piece' ? printsPhp : 0),
      pricedCount: multi?.byGame[game]?.pricedCount ?? 0,
    })).filter(({ valuePhp }) => valuePhp > 0),
  }
}
