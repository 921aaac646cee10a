/*
 * Shows the holdings of one game, or of all games together, with summary tiles and a list of
 * cards. The query is checked for pending and failed first, so the lines after those checks can
 * rely on its data. The tab then filters the holdings and the totals are summed from that filtered
 * list, which keeps the tiles, the count in the title and the cards in agreement. Tabs where this
 * section stands alone also get a block of basic indicators, and a notice when they are empty.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { BriefcaseIcon, SparklesIcon } from 'lucide-react'
import { EmptyState } from '@/components/ui/empty-state'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { GrowingList } from '@/components/ui/growing-list'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { Skeleton } from '@/components/ui/skeleton'
import { pluralize } from '@/lib/base/pluralize'
import { useLoadingDiagnostics } from '@/lib/base/use-loading-diagnostics'
import {
  countAnomalies,
  countWithoutCost,
  findTopItem,
  toValuedItem,
} from '@/lib/collector/portfolio/combined'
import { php, signedPercent } from '@/lib/collector/portfolio/figures'
import { labelGame, type PortfolioGame } from '@/lib/collector/portfolio/holding-terms'
import {
  type MultiHolding,
  type MultiPortfolio,
  type MultiTotals,
  totalHoldings,
} from '@/lib/collector/portfolio/multi-holding'
import { Block, SmallPrint } from '../Block'
import { CardGrid } from '../CardSummary'
import { ADD_COST_HINT, Gain } from '../Gain'
import { ConcentrationIndicator, GapIndicators, Indicator } from '../Indicators'
import { MultiHoldingCard } from './MultiHoldingCard'
import { RefreshPricesButton } from './RefreshPricesButton'

type MultiGameSectionProps = { gameTab: PortfolioGame | 'all'; query: UseQueryResult<MultiPortfolio> }

export function MultiGameSection({ gameTab, query }: MultiGameSectionProps) {
  // This hook has to stay above the early returns below, since React needs the same hooks to run
  // on every render.
  useLoadingDiagnostics({
    active: query.isPending,
    routeName: '/portfolio',
    kind: 'portfolio-skeleton',
    componentName: 'PortfolioMultiGameSkeleton',
  })
  if (query.isPending) return <Skeleton className="h-56 rounded-md" />
  // True only when the load failed and there is no data to show. If a later refetch fails, the
  // earlier data is still there and the section goes on showing it instead of this error.
  if (query.isLoadingError) {
    return (
      <QueryError
        message="Couldn't load your multi-game portfolio."
        onRetry={query.refetch}
        routeName="/portfolio"
        componentName="PortfolioMultiError"
      />
    )
  }

  const holdings = query.data.holdings.filter(({ game }) => gameTab === 'all' || game === gameTab)
  const name = gameTab === 'all' ? 'Multi-Game' : labelGame(gameTab)
  // The tabs "all" and "one_piece" also show the One Piece holdings, so an empty section is just hidden
  // there.
  const isAloneOnTab = gameTab !== 'all' && gameTab !== 'one_piece'
  // On the tabs "all" and "one_piece" this returns false, which React renders as nothing.
  if (holdings.length === 0) return isAloneOnTab && <NoCards gameName={name} />

  const totals = totalHoldings(holdings)
  return (
    <Section
      className="mt-2"
      title={`${name} Collection (${holdings.length})`}
      action={<RefreshPricesButton />}
    >
      <div className="grid grid-cols-1 gap-2.5">
        <SummaryTiles totals={totals} />
        {totals.unpricedItems > 0 && (
          <SmallPrint>
            Some items are excluded from estimated value because no reference price is available.
          </SmallPrint>
        )}
        {isAloneOnTab && <BasicIntelligence gameName={name} holdings={holdings} totals={totals} />}
        <GrowingList name="multi-game" items={holdings}>
          {(shown) => (
            <CardGrid>
              {shown.map((holding) => (
                <MultiHoldingCard key={holding.id} holding={holding} />
              ))}
            </CardGrid>
          )}
        </GrowingList>
      </div>
    </Section>
  )
}

function NoCards({ gameName }: { gameName: string }) {
  return (
    <EmptyState icon={BriefcaseIcon} title={`No ${gameName} cards yet`}>
      Open the {gameName} card database and tap <b>Add to Portfolio</b> on any card to start tracking it.
    </EmptyState>
  )
}

/**
 * A cost basis of 0 is handed to `php` as null, so it is treated as missing and not as an amount.
 * The line under the gain has three cases: a `gainPct` of 12 is shown as a signed percentage, a
 * null one with a cost basis of 0 gives the hint to add costs, and a null one with a cost basis of
 * 500 gives no line at all.
 */
function SummaryTiles({ totals }: { totals: MultiTotals }) {
  return (
    <FigureGrid className="sm:grid-cols-4">
      <FigureTile
        label="Est. Value"
        value={php(totals.estimatedValuePhp)}
        sub={`${totals.pricedItems} priced`}
      />
      <FigureTile label="Cost Basis" value={php(totals.costBasisPhp || null)} />
      <FigureTile
        label="Gain / Loss"
        className="*:last:whitespace-normal"
        value={<Gain gainPhp={totals.gainPhp} />}
        sub={
          totals.gainPct === null ? totals.costBasisPhp <= 0 && ADD_COST_HINT : signedPercent(totals.gainPct)
        }
      />
      <FigureTile
        label="Unpriced"
        value={totals.unpricedItems}
        sub={totals.unpricedItems > 0 && 'excluded from value'}
      />
    </FigureGrid>
  )
}

type BasicIntelligenceProps = { gameName: string; holdings: MultiHolding[]; totals: MultiTotals }

function BasicIntelligence({ gameName, holdings, totals }: BasicIntelligenceProps) {
  // Holdings without an estimate are dropped before the conversion, so they can't compete for the
  // top place: of the estimates 300, null and 1200, just 300 and 1200 are compared. If no top item
  // is found, the tile below shows a dash and the concentration is worked out from 0.
  const top = findTopItem(holdings.filter((holding) => holding.estimatedValuePhp !== null).map(toValuedItem))
  // Built even when there are no slabs, but the tile shows it only for a `gradedCount` above 0 and
  // a dash otherwise.
  const slabs = `${php(totals.gradedValuePhp)} · ${pluralize(totals.gradedCount, 'slab')}`
  return (
    <Block icon={SparklesIcon} title="Basic Intelligence">
      <FigureGrid className="gap-3 sm:grid-cols-3">
        <Indicator label="Raw value" value={php(totals.rawValuePhp)} />
        <Indicator label="Graded / slab" value={totals.gradedCount > 0 ? slabs : '—'} />
        <Indicator label="Top holding" value={top?.name ?? '—'} sub={top && php(top.valuePhp)} />
        <ConcentrationIndicator
          topPhp={top?.valuePhp ?? 0}
          wholePhp={totals.estimatedValuePhp}
          wholeName="value"
        />
        <GapIndicators withoutCost={countWithoutCost(holdings)} anomalies={countAnomalies(holdings)} />
      </FigureGrid>
      <SmallPrint>
        Not enough history for trends yet. Movement, ATH, and liquidity will appear as Holvane collects price
        snapshots for {gameName}.
      </SmallPrint>
    </Block>
  )
}
