import type { UseQueryResult } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { QueryError } from '@/components/ui/query-error'
import { Spinner } from '@/components/ui/spinner'

type LoadedProps<Data> = {
  query: UseQueryResult<Data>
  waiting?: string
  children: (data: Data) => ReactNode
}

/**
 * Renders a query's data, its loading text or its error, and nothing for a disabled query without data.
 * Earlier data stays visible below the error, since it may contain a form.
 */
export function Loaded<Data>({ query, waiting = 'Loading…', children }: LoadedProps<Data>) {
  const { data, isError, error, refetch } = query
  if (isError || data !== undefined) {
    return (
      <>
        {isError && (
          <QueryError compact detail={error.message} onRetry={refetch} replacesRouteContent={false} />
        )}
        {data !== undefined && children(data)}
      </>
    )
  }
  if (!query.isEnabled) return null
  return (
    <div className="grid min-h-20 place-items-center">
      <Spinner label={waiting} />
    </div>
  )
}
