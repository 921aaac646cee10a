/*
 * Puts together the portfolio page for a signed-in user and asks anyone else to sign in. Three
 * queries supply the data: the summary, the multi-game holdings and the watch list. The first two
 * are combined into one total, which appears once neither is pending, while the sections below
 * wait for all three. The selected tab then decides which sections are shown.
 */
import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import { BriefcaseIcon } from 'lucide-react'
import { useState } from 'react'
import { AuthPendingShell } from '@/components/accounts/auth/AuthPendingShell'
import { SignInRequired } from '@/components/accounts/auth/SignInRequired'
import { Badge } from '@/components/ui/badge'
import { Skeleton } from '@/components/ui/skeleton'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useBriefWait } from '@/lib/base/use-brief-wait'
import { useLoadingDiagnostics } from '@/lib/base/use-loading-diagnostics'
import { combine } from '@/lib/collector/portfolio/combined'
import { labelGame, PORTFOLIO_GAMES, type PortfolioGame } from '@/lib/collector/portfolio/holding-terms'
import type { MultiPortfolio } from '@/lib/collector/portfolio/multi-holding'
import { multiHoldingsQuery, summaryQuery } from '@/lib/collector/portfolio/portfolio-queries'
import type { PortfolioSummary } from '@/lib/collector/portfolio/summary'
import { watchListQuery } from '@/lib/discovery/watches/watch-queries'
import { SmallPrint } from './Block'
import { BadgeRow } from './CardSummary'
import { CombinedValueCard } from './CombinedValueCard'
import { EmptyPortfolio } from './EmptyPortfolio'
import { MultiGameSection } from './multi-game/MultiGameSection'
import { OnePiecePanel, OnePieceSection } from './one-piece/OnePieceSection'
import type { ChartRange } from './one-piece/ValueCard'
import { Watchlist } from './one-piece/Watchlist'
import { SharePortfolioButton } from './share/SharePortfolioButton'
import { TotalPortfolioIntelligenceCard } from './TotalPortfolioIntelligenceCard'

/**
 * "all" is a tab and not a game, so it is added here and stays out of `PORTFOLIO_GAMES`.
 */
type GameTab = PortfolioGame | 'all'

export function PortfolioPage() {
  const { user, loading } = useAuth()
  // Must come before the check for a user. Otherwise, a signed-in user could see the sign-in
  // prompt while the session is still loading.
  if (loading) return <AuthPendingShell />
  if (!user) {
    return (
      <SignInRequired
        icon={BriefcaseIcon}
        title="Sign in to view your portfolio"
        description="Track your collection value, gains and price alerts in one place."
        redirect="/portfolio"
        bullets={[
          'Live value tracking across One Piece holdings',
          'Gain/loss vs. cost basis',
          'Watchlist and price alerts',
        ]}
      />
    )
  }
  // The key remounts the portfolio when the user changes, so one account's tab and chart range
  // don't carry over to the next.
  return <Portfolio key={user.id} userId={user.id} />
}

function Portfolio({ userId }: { userId: string }) {
  const [gameTab, setGameTab] = useState<GameTab>('all')
  // Kept here and not in the chart's section, because the "all" and "one_piece" tabs render
  // different components. The chosen range thus survives a switch between them.
  const [range, setRange] = useState<ChartRange>('30D')
  const summary = useQuery(summaryQuery(userId))
  const multi = useQuery(multiHoldingsQuery(userId))
  // The total doesn't depend on the watch list, so `isLoading` below leaves it out. `isArriving`
  // does include it. The queries' own `isLoading` is true only during a first fetch, so a later
  // refetch doesn't hide the sections again.
  const watchList = useQuery(watchListQuery(userId))
  useFetchDiagnostics('Summary', summary)
  useFetchDiagnostics('Multi', multi)

  // Waits for both queries. Otherwise, the total would first leave out some cards, and then jump.
  const isLoading = summary.isPending || multi.isPending
  // The parts below appear together, since one that loads later would push down the others.
  const isArriving = useBriefWait([summary, multi, watchList].some((query) => query.isLoading))
  // `combine` has to accept `undefined` for either part. That is the case while a query is
  // pending, and also after a first load has failed, when the skeleton is already gone.
  const portfolio = combine(summary.data, multi.data)
  // Both One Piece sections take the same props. The empty list stands in until the watches have
  // loaded.
  const onePiece = { query: summary, watches: watchList.data?.watches ?? [], range, onRangeChange: setRange }

  // A single panel takes on the value of the selected tab. The total card is in it on every tab
  // and covers the whole portfolio, not just the selected game.
  return (
    <Tabs value={gameTab} onValueChange={(tab) => setGameTab(tab as GameTab)}>
      <PortfolioHeader userId={userId} />
      <TabList
        aria-label="Game"
        className="max-sm:gap-0 max-sm:*:grow max-sm:*:justify-center max-sm:*:px-1.5"
      >
        <Tab value="all">All</Tab>
        {PORTFOLIO_GAMES.map((game) => (
          <Tab key={game} value={game}>
            {labelGame(game)}
          </Tab>
        ))}
      </TabList>
      <TabPanel value={gameTab} className="grid grid-cols-1 gap-3">
        {isLoading ? <Skeleton className="h-80 rounded-md" /> : <CombinedValueCard portfolio={portfolio} />}
        {gameTab === 'all' && !isLoading && <TotalPortfolioIntelligenceCard portfolio={portfolio} />}
        {!isArriving && (
          <>
            {gameTab === 'all' && <OnePiecePanel {...onePiece} />}
            {gameTab === 'one_piece' && <OnePieceSection {...onePiece} />}
            {isEmptyOn(gameTab, summary.data, multi.data) && <EmptyPortfolio />}
            <MultiGameSection gameTab={gameTab} query={multi} />
            <Watchlist query={watchList} />
          </>
        )}
      </TabPanel>
      {!isArriving && <Disclaimers />}
    </Tabs>
  )
}

/**
 * Whether the tab is "all" or "one_piece" and has no holdings, neither from `summary` nor from `multi`.
 * Returns `false` until both have loaded.
 */
function isEmptyOn(gameTab: GameTab, summary?: PortfolioSummary, multi?: MultiPortfolio) {
  // A missing result means "not known yet", so the notice for an empty portfolio can't flash up
  // during loading.
  if (!summary || !multi || summary.holdings.length > 0) return false
  // One Piece cards can be in either list, so both are checked. If the only holding belongs to
  // another game, this tab counts as empty, but "all" doesn't.
  if (gameTab === 'one_piece') return !multi.byGame.one_piece
  // The tabs of the other games give `false` here even when they have no holdings.
  return gameTab === 'all' && multi.holdings.length === 0
}

/**
 * Reports each fetch as a first load or a refresh, depending on whether there is data already. For
 * "Summary" the route is "/portfolio:summary", and the component is
 * "PortfolioSummarySkeletonState" at first and "PortfolioSummaryRefreshState" later.
 */
function useFetchDiagnostics(name: 'Summary' | 'Multi', { isFetching, data }: UseQueryResult) {
  useLoadingDiagnostics({
    active: isFetching,
    routeName: `/portfolio:${name.toLowerCase()}`,
    kind: data ? 'page-refresh' : 'page-skeleton',
    componentName: `Portfolio${name}${data ? 'Refresh' : 'Skeleton'}State`,
    replacesRouteContent: !data,
  })
}

/**
 * Needs only the user's id, so it is visible while the queries are still loading.
 */
function PortfolioHeader({ userId }: { userId: string }) {
  return (
    <header className="mb-2 grid gap-2">
      <div className="flex flex-wrap items-center justify-between gap-2">
        <h1 className="flex items-center gap-2">
          <BriefcaseIcon aria-hidden className="size-6 text-gold" />
          Portfolio
        </h1>
        <SharePortfolioButton userId={userId} />
      </div>
      <p className="text-ink-soft text-md">
        Track your collection value, gains/losses, liquidity, and price intelligence.
      </p>
      <BadgeRow>
        <Badge tone="gold">MULTI-GAME</Badge>
        <Badge>Beta</Badge>
        <Badge>Estimated Reference Value</Badge>
      </BadgeRow>
    </header>
  )
}

/**
 * Rendered outside the tab panel, so the text is the same on every tab. It waits for the sections
 * above, which would otherwise push it down as they appear.
 */
function Disclaimers() {
  return (
    <div className="mt-6 grid gap-2 text-center">
      <SmallPrint>
        All values are "Estimated Raw Reference Value" derived from Yuyutei pricing and forex. Not financial
        advice. Does not include PSA / BGS / CGC slab pricing.
      </SmallPrint>
      <SmallPrint>
        Portfolio intelligence is based on Yuyutei reference prices, Holvane marketplace activity, and
        available history. It is informational only and not financial advice.
      </SmallPrint>
    </div>
  )
}
