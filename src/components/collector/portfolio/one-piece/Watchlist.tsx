import type { UseQueryResult } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { EyeIcon } from 'lucide-react'
import { EmptyLine } from '@/components/ui/empty-line'
import { GrowingList } from '@/components/ui/growing-list'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { Skeleton } from '@/components/ui/skeleton'
import { useLoadingDiagnostics } from '@/lib/base/use-loading-diagnostics'
import type { WatchList } from '@/lib/collector/portfolio/watch-list.server'
import { CardGrid } from '../CardSummary'
import { WatchCard } from './WatchCard'

type WatchlistProps = { query: UseQueryResult<WatchList> }

export function Watchlist({ query }: WatchlistProps) {
  useLoadingDiagnostics({
    active: query.isPending,
    routeName: '/portfolio',
    kind: 'loading-wrapper',
    componentName: 'PortfolioWatchlistLoading',
  })
  const title = (
    <span className="flex items-center gap-2">
      <EyeIcon aria-hidden className="size-5 text-ink-soft" />
      Watchlist
    </span>
  )
  return (
    <Section className="mt-2" title={title}>
      <Watches query={query} />
    </Section>
  )
}

function Watches({ query }: WatchlistProps) {
  if (query.isPending) return <Skeleton className="h-36 rounded-md" />
  if (query.isLoadingError) {
    return (
      <QueryError
        compact
        message="Couldn't load your watchlist."
        onRetry={query.refetch}
        replacesRouteContent={false}
      />
    )
  }
  if (query.data.watches.length === 0) {
    return (
      <EmptyLine>
        Watch any card from{' '}
        <Link to="/price-check" className="link">
          Price Check
        </Link>{' '}
        or Price Intelligence to track its movement.
      </EmptyLine>
    )
  }
  return (
    <GrowingList name="watches" items={query.data.watches}>
      {(shown) => (
        <CardGrid>
          {shown.map((watch) => (
            <WatchCard key={watch.id} watch={watch} />
          ))}
        </CardGrid>
      )}
    </GrowingList>
  )
}
