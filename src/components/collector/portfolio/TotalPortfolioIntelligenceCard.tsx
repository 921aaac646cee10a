/*
 * Summarizes the combined portfolio as a grid of indicators: its value, its largest holding, how
 * concentrated it is and which data is missing. All of it comes from the one `portfolio` object,
 * so the figures describe the same set of holdings as the total.
 */
import { SparklesIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { FigureGrid } from '@/components/ui/figure-tile'
import type { CombinedPortfolio } from '@/lib/collector/portfolio/combined'
import { php } from '@/lib/collector/portfolio/figures'
import { labelGame } from '@/lib/collector/portfolio/holding-terms'
import { Block, SmallPrint } from './Block'
import { ADD_COST_HINT } from './Gain'
import { ConcentrationIndicator, GapIndicators, Indicator } from './Indicators'

export function TotalPortfolioIntelligenceCard({ portfolio }: { portfolio: CombinedPortfolio }) {
  const { totalPhp, slabPhp, top, unpricedItems } = portfolio
  // Tests the number of items and not the value, so a portfolio with only unpriced items still
  // gets the card and its count of them.
  if (portfolio.itemCount === 0) return null
  // A slab value of 0 goes to `php` as null, so it is treated as a missing amount and not as a
  // price. `top` can be missing as well: its tile then shows a dash, and the concentration is
  // worked out from 0.
  return (
    <Block icon={SparklesIcon} title="Total Portfolio Intelligence" aside={<Badge>External reference</Badge>}>
      <FigureGrid className="gap-3 sm:grid-cols-3">
        <Indicator label="Estimated reference value" value={php(totalPhp)} />
        <Indicator label="Raw value" value={php(portfolio.rawPhp)} />
        <Indicator
          label="Graded / slab value"
          value={php(slabPhp || null)}
          sub={slabPhp > 0 && 'Included in total'}
        />
        <Indicator
          label="Top holding"
          value={top?.name ?? '—'}
          sub={top && `${php(top.valuePhp)} · ${labelGame(top.game)}`}
        />
        <ConcentrationIndicator topPhp={top?.valuePhp ?? 0} wholePhp={totalPhp} wholeName="total" />
        <Indicator
          label="Unpriced items"
          value={unpricedItems}
          sub={unpricedItems > 0 && 'Excluded from total'}
        />
        <GapIndicators withoutCost={portfolio.withoutCost} anomalies={portfolio.anomalies} />
        <Indicator label="Games tracked" value={portfolio.games.length} />
      </FigureGrid>
      {portfolio.costPhp <= 0 && (
        <SmallPrint>{ADD_COST_HINT} No gain/loss is shown until cost basis exists.</SmallPrint>
      )}
    </Block>
  )
}
