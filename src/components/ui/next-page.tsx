import type { UseInfiniteQueryResult } from '@tanstack/react-query'
import { LoadMore } from './load-more'
import { QueryError } from './query-error'

/** Stands below a list that is read in pages: offers the next one, or says that it could not be read. */
export function NextPage({ list }: { list: UseInfiniteQueryResult }) {
  if (!list.hasNextPage) return null
  const load = () => list.fetchNextPage()
  if (list.isFetchNextPageError && !list.isFetchingNextPage) {
    return (
      <div className="mt-3">
        <QueryError compact onRetry={load} />
      </div>
    )
  }
  return <LoadMore loading={list.isFetchingNextPage} onLoadMore={load} />
}
