/*
 * Values a portfolio of One Piece cards in pesos: each holding, the totals, the course of the last
 * 180 days and the top lists. Every row is first valued on its own from the current tile and its
 * price history, and the totals and lists build on those results. The daily series is traced
 * separately from the histories alone, and the percentage moves of the portfolio compare the
 * current total with a point in it. The current time is passed in, so all parts share the same
 * moment.
 */
import type { Database } from '@/lib/backend/database-types'
import { sumOf } from '@/lib/base/sum-of'
import { DAY } from '@/lib/base/time-units'
import { type PricePoint, pctChange } from '@/lib/catalogue/price-pages/price-trend'
import { variantKeyOf } from '@/lib/discovery/price-alerts/alert-rule'
import { totalGain } from './figures'
import type { HoldingCondition } from './holding-terms'
import {
  type Catalogue,
  describeVariant,
  gradeLiquidity,
  type Liquidity,
  valueVariant,
} from './variant-market'

export type HoldingRow = Omit<
  Database['public']['Tables']['op_portfolio_holdings']['Row'],
  'user_id' | 'created_at'
>

export type Market = {
  /**
   * Pesos per yen.
   */
  rate: number
  catalogue: Catalogue
  /**
   * Keyed by variant, with the points oldest first: the daily series relies on that order.
   */
  histories: Map<string, PricePoint[]>
  /**
   * Keyed by card code, so all variants of a card share one entry.
   */
  liquidity: Map<string, Liquidity>
}

export type PortfolioSummary = ReturnType<typeof summarize>
export type SummaryHolding = ReturnType<typeof valueHolding>
export type ValuePoint = { at: string; valuePhp: number }

const SERIES_DAYS = 180
const TOP_LIST_LENGTH = 3

/**
 * `rows` are sorted newest first. Equal holdings keep that order in the top lists, except in `topLosers`,
 * which reverses it.
 */
export function summarize(rows: readonly HoldingRow[], market: Market, now: number) {
  const holdings = rows.map((row) => valueHolding(row, market, now))
  const valueSeries = rows.length > 0 ? traceValue(rows, market, now) : []

  const currentPhp = sumOf(holdings, (holding) => holding.currentPhp)
  const costBasisPhp = sumOf(holdings, (holding) => holding.totalCostPhp)
  const { gainPhp, gainPct } = totalGain(holdings)
  // The series ends today at index 180, so the value of 7 days ago is at index 173. Without any
  // rows it is empty, and the move is compared with null.
  const moveIn = (days: number) => pctChange(currentPhp, valueSeries[SERIES_DAYS - days]?.valuePhp ?? null)

  const moveOf = (holding: SummaryHolding) => holding.pct30d ?? 0
  // Filtering makes a new array, so sorting it leaves the order of the holdings alone. Moves of
  // 12, 3 and -4 percent give two gainers and one loser; a move of 0 counts as a gain.
  const movers = holdings.filter(({ pct30d }) => pct30d !== null).sort((a, b) => moveOf(b) - moveOf(a))
  return {
    rate: market.rate,
    holdings,
    totals: {
      currentPhp,
      costBasisPhp,
      gainPhp: gainPhp ?? 0,
      gainPct,
      pct7d: moveIn(7),
      pct30d: moveIn(30),
      pct90d: moveIn(90),
    },
    valueSeries,
    topValuable: holdings.toSorted((a, b) => b.currentPhp - a.currentPhp).slice(0, TOP_LIST_LENGTH),
    topGainers: movers.slice(0, TOP_LIST_LENGTH).filter((holding) => moveOf(holding) >= 0),
    topLosers: movers
      .toReversed()
      .slice(0, TOP_LIST_LENGTH)
      .filter((holding) => moveOf(holding) < 0),
  }
}

function valueHolding(row: HoldingRow, { rate, catalogue, histories, liquidity }: Market, now: number) {
  const { tileJpy, ...card } = describeVariant(row, catalogue)
  const history = histories.get(variantKeyOf(row)) ?? []
  const { currentJpy, ath, atl, moves, belowAth, intel } = valueVariant(tileJpy, history, now)

  const perUnitPhp = currentJpy === null ? null : currentJpy * rate
  // A card without a price adds 0 to the portfolio, while its unit price and gain stay null, so
  // that it doesn't look like a total loss. With 1,000 yen, a rate of 0.4, three cards and a cost
  // of 300 each, the value is 1,200, the cost 900 and the gain 300.
  const currentPhp = (perUnitPhp ?? 0) * row.quantity
  const totalCostPhp = row.cost_basis_php === null ? null : row.cost_basis_php * row.quantity
  const gainPhp = perUnitPhp === null || totalCostPhp === null ? null : currentPhp - totalCostPhp
  return {
    id: row.id,
    cardCode: row.card_code,
    raritySection: row.rarity_section,
    variantIndex: row.variant_index,
    quantity: row.quantity,
    condition: row.condition as HoldingCondition,
    costBasisPhp: row.cost_basis_php,
    acquiredAt: row.acquired_at,
    notes: row.notes,
    ...card,
    totalCostPhp,
    currentJpy,
    perUnitPhp,
    currentPhp,
    gainPhp,
    gainPct: totalGain([{ totalCostPhp, gainPhp }]).gainPct,
    pct7d: moves.d7,
    pct30d: moves.d30,
    pct90d: moves.d90,
    ath,
    atl,
    ...(liquidity.get(row.card_code) ?? gradeLiquidity(0, 0)),
    intel,
    opportunity: { label: labelPosition(belowAth), positionPct: belowAth },
  }
}

/**
 * The order of the checks matters: a negative number would also pass as "Near ATH". Both limits
 * are inclusive, so 2 is still near, 5 is mid range and 20 is already in the accumulation zone.
 */
function labelPosition(belowAth: number | null) {
  if (belowAth === null) return 'Stable'
  if (belowAth < 0) return 'Price Discovery'
  if (belowAth <= 2) return 'Near ATH'
  return belowAth >= 20 ? 'Accumulation Zone' : 'Mid Range'
}

/**
 * Returns the portfolio's value on each day, based only on the price history. A price applies until the next
 * one, and a card has no value before its first price.
 */
function traceValue(rows: readonly HoldingRow[], { rate, histories }: Market, now: number): ValuePoint[] {
  // 181 points, oldest first: index 0 lies 180 days back and the last one is now.
  const days = Array.from({ length: SERIES_DAYS + 1 }, (_, day) => ({
    moment: now - (SERIES_DAYS - day) * DAY,
    yen: 0,
  }))
  for (const row of rows) {
    const points = (histories.get(variantKeyOf(row)) ?? []).map((point) => ({
      moment: Date.parse(point.captured_at),
      yen: point.price_yen,
    }))
    // Counts the prices captured up to the current day. It only moves forward, since days and
    // points both ascend, so one pass per row is enough.
    let passed = 0
    for (const day of days) {
      // Infinity stops the loop after the last point.
      while ((points[passed]?.moment ?? Infinity) <= day.moment) passed++
      // Before the first price the index is -1, which finds nothing and adds 0. For two cards
      // priced at 500 yen on day 10 and 800 on day 12, days 10 and 11 add 1,000 each, and later
      // days 1,600.
      day.yen += (points[passed - 1]?.yen ?? 0) * row.quantity
    }
  }
  // Converts and rounds to whole pesos only after all holdings are added up, so rounding errors
  // don't accumulate.
  return days.map(({ moment, yen }) => ({
    at: new Date(moment).toISOString(),
    valuePhp: Math.round(yen * rate),
  }))
}
