import type { UseQueryResult } from '@tanstack/react-query'
import { SearchIcon, TriangleAlertIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { useLoadingDiagnostics } from '@/lib/base/use-loading-diagnostics'

type HubListProps = {
  /** The list's name in the runtime diagnostics, such as "PokemonSets". */
  name: string
  /** The route's name in the runtime diagnostics. */
  routeName: string
  query: Pick<UseQueryResult, 'data' | 'isPending' | 'isError' | 'isFetching'> & { refetch: () => unknown }
  count: number
  skeleton: ReactNode
  empty: string
  emptyHint?: string
  /** Shown above a list that couldn't be refetched. */
  staleNotice?: string
  children: ReactNode
}

/** A hub's sets or search results in their four states: loading, failed, empty, and the list itself. */
export function HubList({
  name,
  routeName,
  query,
  count,
  skeleton,
  empty,
  emptyHint,
  staleNotice,
  children,
}: HubListProps) {
  const isLoading = query.isPending && count === 0
  useLoadingDiagnostics({
    active: isLoading || (count > 0 && query.isFetching),
    routeName,
    kind: isLoading ? 'page-skeleton' : 'page-refresh',
    componentName: `${name}${isLoading ? 'Skeleton' : 'Refresh'}State`,
    replacesRouteContent: isLoading,
  })

  if (isLoading) return skeleton
  // The list may also contain sets that are known without the query
  if (query.isError && (count === 0 || query.data === undefined)) {
    return <QueryError onRetry={query.refetch} routeName={routeName} componentName={`${name}Error`} />
  }
  if (count === 0) return <HubHint title={empty}>{emptyHint}</HubHint>
  return (
    <>
      {query.isError && staleNotice && <RetryNotice onRetry={query.refetch}>{staleNotice}</RetryNotice>}
      {children}
    </>
  )
}

export function HubHint({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <div role="status">
      <EmptyState icon={SearchIcon} title={title} className="[&_h2]:wrap-anywhere [&_h2]:text-base">
        {children}
      </EmptyState>
    </div>
  )
}

/** An error message with a retry button, above a list that can still be used. */
export function RetryNotice({ onRetry, children }: { onRetry: () => unknown; children: ReactNode }) {
  return (
    <div role="alert" className="my-3 flex items-center gap-2.5 rounded-md bg-warn/10 px-3.5 py-2.5 text-sm">
      <TriangleAlertIcon aria-hidden className="size-4.5 shrink-0 text-warn" />
      <p className="flex-1">{children}</p>
      <Button variant="ghost" size="sm" onClick={() => onRetry()}>
        Retry
      </Button>
    </div>
  )
}

export function ListEnd({ children }: { children: ReactNode }) {
  return <p className="py-5 text-center text-ink-faint text-sm">{children}</p>
}
