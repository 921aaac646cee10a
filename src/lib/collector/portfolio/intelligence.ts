import { pluralize } from '@/lib/base/pluralize'
import { sumOf } from '@/lib/base/sum-of'
import type { PortfolioSummary, SummaryHolding } from './summary'

// Rates the One Piece holdings by fixed rules, and makes no predictions.

type Level = 'high' | 'medium' | 'low'
export type OpportunityKind = 'Price Discovery' | 'Near ATH' | 'Accumulation' | 'Cooling' | 'Oversold'
export type PortfolioIntel = ReturnType<typeof computePortfolioIntel>
type Facts = ReturnType<typeof gatherFacts>
type Watches = readonly { activeAlertCount: number }[]

const MAX_OPPORTUNITIES = 8

const POINTS = {
  concentration: { high: -18, medium: -6, low: 6 },
  momentum: { Up: 10, Down: -8, Stable: 0 },
  liquidity: { Healthy: 8, Low: -6, Mixed: 0 },
}

export function computePortfolioIntel(summary: PortfolioSummary, watches: Watches) {
  const facts = gatherFacts(summary, watches)
  const { concentration, topShare, topHolding, liquidityLabel, momentumLabel, activeAlerts } = facts
  const score = scoreOf(facts)
  return {
    score,
    scoreBand: bandOf(score),
    enoughData: countValuedDays(summary) >= 3 || summary.holdings.length >= 3,
    concentration,
    topShare,
    topHolding,
    liquidityLabel,
    momentumLabel,
    activeAlerts,
    insights: listInsights(facts),
    opportunities: summary.holdings
      .flatMap((holding) => {
        const signal = findSignal(holding)
        return signal ? [{ holding, ...signal }] : []
      })
      .slice(0, MAX_OPPORTUNITIES),
  }
}

export const countValuedDays = ({ valueSeries }: PortfolioSummary) =>
  valueSeries.filter((point) => point.valuePhp > 0).length

export const shareOf = (part: number, whole: number) => (whole > 0 ? (part * 100) / whole : 0)

export function gradeConcentration(topShare: number): Level {
  if (topShare >= 50) return 'high'
  return topShare >= 30 ? 'medium' : 'low'
}

function gatherFacts({ holdings, totals }: PortfolioSummary, watches: Watches) {
  const [top, second] = [...holdings].sort((a, b) => b.currentPhp - a.currentPhp)
  const topShare = shareOf(top?.currentPhp ?? 0, totals.currentPhp)
  const withoutCost = holdings.filter((holding) => holding.costBasisPhp === null).length
  return {
    holdings,
    pct30d: totals.pct30d,
    topHolding: top ?? null,
    topShare,
    twoCardShare: top && second ? shareOf(top.currentPhp + second.currentPhp, totals.currentPhp) : 0,
    concentration: gradeConcentration(topShare),
    liquidityLabel: labelLiquidity(holdings),
    momentumLabel: labelMomentum(totals.pct30d ?? 0),
    withoutCost,
    costCoverage: holdings.length > 0 ? (holdings.length - withoutCost) / holdings.length : 0,
    watchCount: watches.length,
    activeAlerts: sumOf(watches, (watch) => watch.activeAlertCount),
  }
}

function labelLiquidity(holdings: SummaryHolding[]): keyof typeof POINTS.liquidity {
  const isHalf = (level: Level) =>
    holdings.filter(({ liquidity }) => liquidity === level).length * 2 >= holdings.length
  if (holdings.length > 0 && isHalf('high')) return 'Healthy'
  return isHalf('low') ? 'Low' : 'Mixed'
}

function labelMomentum(pct30d: number): keyof typeof POINTS.momentum {
  if (pct30d >= 3) return 'Up'
  return pct30d <= -3 ? 'Down' : 'Stable'
}

/** Returns the points of the first step that the value reaches. */
const pointsFor = (value: number, steps: [from: number, points: number][]) =>
  steps.find(([from]) => value >= from)?.[1] ?? 0

/** Returns a score between 18 and 96. */
function scoreOf(facts: Facts) {
  const forSpread = pointsFor(facts.holdings.length, [
    [10, 12],
    [5, 8],
    [3, 4],
  ])
  const forCosts = pointsFor(facts.costCoverage, [
    [0.75, 6],
    [0.4, 2],
  ])
  return (
    50 +
    forSpread +
    forCosts +
    POINTS.concentration[facts.concentration] +
    POINTS.momentum[facts.momentumLabel] +
    POINTS.liquidity[facts.liquidityLabel] +
    (facts.activeAlerts > 0 ? 4 : 0)
  )
}

function bandOf(score: number) {
  if (score >= 85) return 'Excellent' as const
  if (score >= 70) return 'Healthy' as const
  return score >= 50 ? ('Caution' as const) : ('High Risk' as const)
}

const isBetween = (value: number | null, low: number, high: number) =>
  value !== null && value >= low && value <= high
const isNearAth = (holding: SummaryHolding) => isBetween(holding.opportunity.positionPct, 0, 5)
const isCooling = (holding: SummaryHolding) => (holding.pct30d ?? 0) <= -10
const holdingsAre = (count: number) => (count === 1 ? '1 holding is' : `${count} holdings are`)

function listInsights(facts: Facts): string[] {
  const { holdings, pct30d, topHolding, topShare, twoCardShare, activeAlerts } = facts
  const nearAth = holdings.filter(isNearAth).length
  const cooling = holdings.filter(isCooling).length
  return [
    pct30d !== null &&
      `Your portfolio is ${pct30d >= 0 ? 'up' : 'down'} ${Math.abs(pct30d).toFixed(1)}% over 30D.`,
    topShare >= 50
      ? `${topShare.toFixed(0)}% of your portfolio value is held in one card (${topHolding?.name}).`
      : twoCardShare >= 70 && `${twoCardShare.toFixed(0)}% of your value is concentrated in 2 cards.`,
    nearAth > 0 && `${holdingsAre(nearAth)} within 5% of ATH.`,
    cooling > 0 && `${holdingsAre(cooling)} down more than 10% over 30D.`,
    activeAlerts > 0 &&
      `${pluralize(activeAlerts, 'active price alert')} across ${pluralize(facts.watchCount, 'watched card')}.`,
    topHolding?.liquidity === 'low' && 'Your highest-value holding has low liquidity.',
    holdings.length > 0 &&
      facts.costCoverage < 0.4 &&
      `Add cost basis to ${pluralize(facts.withoutCost, 'holding')} to unlock gain/loss tracking.`,
  ].filter((sentence) => sentence !== false)
}

/**
 * Returns the first signal that applies to a holding. "Near ATH" covers a wider range here than on the
 * holding's own card, where it means within 2%.
 */
function findSignal(holding: SummaryHolding): { kind: OpportunityKind; reason: string } | null {
  const { ath, atl, opportunity } = holding
  const below = opportunity.positionPct
  const move = holding.pct30d ?? 0
  if (below === null) return null
  if (opportunity.label === 'Price Discovery')
    return { kind: 'Price Discovery', reason: 'Trading above previous ATH.' }
  if (isNearAth(holding)) return { kind: 'Near ATH', reason: `Within ${below.toFixed(1)}% of ATH.` }
  if (isBetween(below, 15, 40) && move > 0) {
    return { kind: 'Accumulation', reason: `${below.toFixed(0)}% below ATH, 30D trend +${move.toFixed(1)}%.` }
  }
  if (isCooling(holding)) return { kind: 'Cooling', reason: `Down ${Math.abs(move).toFixed(1)}% over 30D.` }
  if (
    ath &&
    atl &&
    ath.price > atl.price &&
    Math.abs(shareOf(ath.price - atl.price, ath.price) - below) <= 3
  ) {
    return { kind: 'Oversold', reason: 'Trading near all-time low.' }
  }
  return null
}
