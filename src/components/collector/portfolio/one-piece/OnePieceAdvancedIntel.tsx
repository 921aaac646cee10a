/*
 * Lays out the full One Piece analysis: the value chart, the intelligence cards, opportunities,
 * three rankings and the collection itself. The analysis is computed here once per render and
 * handed to the cards that need it, so they agree with each other. The rankings and the collection
 * come straight from the summary, and the watches serve both the analysis and the alert button of
 * each holding.
 */
import { GrowingList } from '@/components/ui/growing-list'
import { Section } from '@/components/ui/section'
import { computePortfolioIntel, countValuedDays } from '@/lib/collector/portfolio/intelligence'
import type { PortfolioSummary, SummaryHolding } from '@/lib/collector/portfolio/summary'
import type { WatchEntry } from '@/lib/collector/portfolio/watch-list.server'
import { CardGrid } from '../CardSummary'
import { HoldingCard } from './HoldingCard'
import { ConcentrationRiskCard, InsightsFeed, PortfolioHealthCard, PortfolioScoreCard } from './IntelCards'
import { OpportunitiesSection } from './OpportunitiesSection'
import { RankCard } from './RankCard'
import { type ChartRange, ValueCard } from './ValueCard'

export type OnePieceIntelProps = {
  summary: PortfolioSummary
  watches: WatchEntry[]
  /**
   * The chosen range belongs to the parent, so it outlasts this component being unmounted.
   */
  range: ChartRange
  onRangeChange: (range: ChartRange) => void
  compact?: boolean
}

/**
 * `chart` gathers the range, its change handler and `compact`, which go to the value card
 * untouched.
 */
export function OnePieceAdvancedIntel({ summary, watches, ...chart }: OnePieceIntelProps) {
  const intel = computePortfolioIntel(summary, watches)
  // A movement needs two days with a value to compare: one day gives false, two give true. The
  // gainers and losers use this to explain an empty list, while "Most Valuable" needs no history
  // and doesn't get it.
  const hasHistory = countValuedDays(summary) >= 2
  return (
    <>
      <ValueCard summary={summary} hasHistory={hasHistory} {...chart} />
      <div className="grid grid-cols-1 gap-3 sm:grid-cols-2">
        <PortfolioScoreCard intel={intel} />
        <ConcentrationRiskCard intel={intel} />
        <PortfolioHealthCard intel={intel} />
        <InsightsFeed intel={intel} />
      </div>
      <OpportunitiesSection intel={intel} />
      <div className="grid grid-cols-1 gap-3 md:grid-cols-3">
        <RankCard title="Most Valuable" items={summary.topValuable} mode="value" />
        <RankCard
          title="Biggest Gainers (30D)"
          items={summary.topGainers}
          mode="pct"
          hasHistory={hasHistory}
        />
        <RankCard title="Biggest Losers (30D)" items={summary.topLosers} mode="pct" hasHistory={hasHistory} />
      </div>
      <Section className="mt-2" title={`One Piece Collection (${summary.holdings.length})`}>
        <GrowingList name="one-piece" items={summary.holdings}>
          {(shown) => (
            <CardGrid>
              {shown.map((holding) => (
                <HoldingCard
                  key={holding.id}
                  holding={holding}
                  watchId={findWatch(watches, holding)?.id ?? null}
                />
              ))}
            </CardGrid>
          )}
        </GrowingList>
      </Section>
    </>
  )
}

/**
 * All three fields have to match, since prints can share a card code and differ in rarity section
 * or variant. If several watches match, the first one is taken.
 */
const findWatch = (watches: WatchEntry[], { cardCode, raritySection, variantIndex }: SummaryHolding) =>
  watches.find(
    (watch) =>
      watch.cardCode === cardCode &&
      watch.raritySection === raritySection &&
      watch.variantIndex === variantIndex,
  )
