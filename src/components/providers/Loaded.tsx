import type { UseQueryResult } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { QueryError } from '@/components/ui/query-error'
import { Spinner } from '@/components/ui/spinner'

type LoadedProps<Data> = {
  query: UseQueryResult<Data>
  waiting?: string
  children: (data: Data) => ReactNode
}

/** A read's answer, or that it is on its way, or why it failed. An earlier answer stays below the failure. Nothing while the read is switched off. */
export function Loaded<Data>({ query, waiting = 'Loading…', children }: LoadedProps<Data>) {
  const error = query.isError && (
    <QueryError compact detail={query.error.message} onRetry={query.refetch} replacesRouteContent={false} />
  )
  if (query.data !== undefined) {
    return (
      <>
        {error}
        {children(query.data)}
      </>
    )
  }
  if (error) return error
  if (!query.isEnabled) return null
  return (
    <div className="grid min-h-20 place-items-center">
      <Spinner label={waiting} />
    </div>
  )
}
