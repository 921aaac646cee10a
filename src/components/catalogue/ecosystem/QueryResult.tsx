import type { UseQueryResult } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'

type QueryResultProps<Data> = {
  query: UseQueryResult<Data>
  /** The height class of the placeholder, or a custom placeholder. */
  placeholder: string | { content: ReactNode }
  children: (data: Data) => ReactNode
}

/**
 * Renders a query's data, its placeholder or its error, for public pages. If a refetch fails, they keep the
 * earlier data without an error. The consoles use `Loaded`, which shows both, with the error's details.
 */
export function QueryResult<Data>({ query, placeholder, children }: QueryResultProps<Data>) {
  if (query.data !== undefined) return children(query.data)
  if (query.isError) return <QueryError compact onRetry={query.refetch} replacesRouteContent={false} />
  if (typeof placeholder !== 'string') return placeholder.content
  return <Skeleton className={`rounded-md ${placeholder}`} />
}
