import type { UseInfiniteQueryResult } from '@tanstack/react-query'
import { LoadMore } from './load-more'
import { QueryError } from './query-error'

/** Shown below a list that is read in pages: a button for the next page, or the error of the last attempt. */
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
