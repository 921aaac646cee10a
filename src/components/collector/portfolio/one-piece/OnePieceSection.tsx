/*
 * Connects the One Piece summary query to its analysis, in two forms: one shown directly and one
 * inside a collapsible panel. Both show an error with a retry when no data could be loaded, and
 * nothing when there are no holdings. They differ while loading, where the first shows
 * placeholders and the panel stays hidden.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { SparklesIcon } from 'lucide-react'
import { useState } from 'react'
import { Collapsible } from '@/components/ui/collapsible'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { useLoadingDiagnostics } from '@/lib/base/use-loading-diagnostics'
import type { PortfolioSummary } from '@/lib/collector/portfolio/summary'
import { SmallPrint } from '../Block'
import { OnePieceAdvancedIntel, type OnePieceIntelProps } from './OnePieceAdvancedIntel'

/**
 * The callers pass the query in place of the summary. The components here take the summary out of
 * it once it has loaded.
 */
type OnePieceSectionProps = Omit<OnePieceIntelProps, 'summary'> & { query: UseQueryResult<PortfolioSummary> }

/** The One Piece analysis on the game's own tab. */
export function OnePieceSection({ query, ...props }: OnePieceSectionProps) {
  useLoadingDiagnostics({
    active: query.isPending,
    routeName: '/portfolio',
    kind: 'portfolio-skeleton',
    componentName: 'PortfolioSummarySkeleton',
  })
  if (query.isPending) {
    return (
      <>
        <Skeleton className="h-96 rounded-md" />
        <Skeleton className="h-32 rounded-md" />
      </>
    )
  }
  // From here on the data is present, because the pending and the failed state have both been
  // dealt with.
  if (query.isLoadingError) return <SummaryError onRetry={query.refetch} />
  if (query.data.holdings.length === 0) return null
  return <OnePieceAdvancedIntel summary={query.data} {...props} />
}

/** The One Piece analysis on the tab of all games: collapsed, and not rendered before it is opened. */
export function OnePiecePanel({ query, ...props }: OnePieceSectionProps) {
  // Follows the open state of the collapsible element. Closing the panel unmounts the analysis
  // again, but the chart range is kept, as it comes from the parent through the props.
  const [isOpen, setIsOpen] = useState(false)
  // Without this error, the total above would seem to be that of the whole collection.
  if (query.isLoadingError) return <SummaryError onRetry={query.refetch} />
  // Covers two cases at once: data that hasn't arrived yet and a portfolio without holdings.
  if (!query.data?.holdings.length) return null
  // `compact` stands before the spread props, so a value given by the caller would override it.
  return (
    <Collapsible
      className="[&>summary]:rounded-md [&>summary]:bg-surface [&>summary]:px-3.5 [&>summary]:py-3"
      title={
        <span className="flex items-center gap-2">
          <SparklesIcon aria-hidden className="size-4.5 shrink-0 text-gold" />
          One Piece Advanced Intelligence
        </span>
      }
      onToggle={(event) => setIsOpen(event.currentTarget.open)}
    >
      {isOpen && (
        <div className="mt-2 grid grid-cols-1 gap-3">
          <SmallPrint>
            Chart, score, opportunities, and movers are only available for One Piece holdings.
          </SmallPrint>
          <OnePieceAdvancedIntel summary={query.data} compact {...props} />
        </div>
      )}
    </Collapsible>
  )
}

function SummaryError({ onRetry }: { onRetry: () => unknown }) {
  return (
    <QueryError
      message="Couldn't load your One Piece portfolio."
      onRetry={onRetry}
      routeName="/portfolio"
      componentName="PortfolioSummaryError"
    />
  )
}
