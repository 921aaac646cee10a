/*
 * Loads the listings for the current search page by page and shows their number, the grid and
 * whatever belongs below it: an error, a way to load more, or a closing line. The pages are merged
 * into one list without duplicates, and the count, grid and end message all derive from it. With a
 * body, only the count line is kept.
 */
import { useInfiniteQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { SaveSearchButton } from '@/components/discovery/saved-searches/SaveSearchButton'
import { ListingGrid } from '@/components/listings/ListingGrid'
import { LoadMore } from '@/components/ui/load-more'
import { QueryError } from '@/components/ui/query-error'
import { useLoadingDiagnostics } from '@/lib/base/use-loading-diagnostics'
import { browseListingsQuery, PAGE_SIZE } from '@/lib/discovery/browse/browse-queries'
import { countActiveFilters } from '@/lib/discovery/browse/browse-search'
import { useBrowseSearch } from '@/lib/discovery/browse/use-browse-search'

/** The listings, below a line with their number. `body` replaces the listings, but not that line. */
export function BrowseResults({ body }: { body?: ReactNode }) {
  const { search } = useBrowseSearch()
  const listings = useInfiniteQuery(browseListingsQuery(search))
  // The Map below keeps an id at its first position but with its latest data: pages with ids 1, 2,
  // 3 and 3, 4 give 1, 2, 3, 4, where 3 comes from the second page.
  const pages = listings.data?.pages ?? []
  // Drops duplicates: if a listing is bumped while the user scrolls, the others move down, and the next page
  // repeats some.
  const items = [...new Map(pages.flat().map((item) => [item.id, item])).values()]
  // A full last page suggests that more follow. It measures the raw page, since one with
  // duplicates removed would look short. Without any page this is false.
  const mayHaveMore = pages.at(-1)?.length === PAGE_SIZE
  // After a full page, 40 items read "40+ results"; after a short one, "40 results". A single item
  // reads "1 result".
  const count = `${items.length}${mayHaveMore ? '+' : ''} ${items.length === 1 ? 'result' : 'results'}`

  // Has to stay above the early return for body, because hooks must run in the same order on every
  // render. Having no data yet counts as a skeleton, and any later fetch as a refresh.
  useLoadingDiagnostics({
    active: listings.isPending || listings.isFetching,
    routeName: '/browse',
    kind: listings.isPending ? 'page-skeleton' : 'page-refresh',
    componentName: listings.isPending ? 'BrowseListingsSkeletonState' : 'BrowseListingsRefreshState',
    replacesRouteContent: listings.isPending,
  })

  // A saved search calls the place location, while the URL calls it loc. The suggested name joins
  // whichever of the three parts are set, so q "dragon" with no game or category gives just
  // "dragon".
  const { q, game, category, condition, language, min, max, loc } = search
  const resultLine = (
    <div className="mb-3 flex min-h-9 items-center justify-between gap-3">
      <p role="status" className="text-ink-soft text-sm tabular-nums">
        {listings.isPending ? 'Searching…' : listings.isFetchingNextPage ? `Updating ${count}` : count}
      </p>
      <SaveSearchButton
        type="listing"
        filters={{ q, game, category, condition, language, min, max, location: loc }}
        defaultName={[q, game, category].filter(Boolean).join(' · ') || 'My listings search'}
      />
    </div>
  )
  // The listings query has run by now even if a body replaces the grid, because the line above
  // needs its count.
  if (body)
    return (
      <>
        {resultLine}
        {body}
      </>
    )
  // If the first load fails, there are no items, so the error stands alone; later failures appear
  // below the loaded grid. Retry repeats only the next page if that is what failed, and otherwise
  // refetches. LoadMore is left out during an error, so it can't keep requesting a failing page by
  // itself. The end message also waits until placeholder data is gone, as that belongs to the
  // previous search.
  return (
    <>
      {resultLine}
      {(items.length > 0 || !listings.isError) && (
        <div
          aria-busy={listings.isPlaceholderData}
          // Fades the old tiles a little until the new ones have loaded, but only if that takes a while.
          className="transition-opacity aria-busy:opacity-60 aria-busy:delay-200"
        >
          <ListingGrid
            items={items}
            loading={listings.isPending}
            skeletonCount={8}
            emptyHint={(q || countActiveFilters(search) > 0) && <p>Try other words or remove a filter.</p>}
            routeName="/browse"
          />
        </div>
      )}
      {listings.isError && (
        <div className="mt-4">
          <QueryError
            message="Unable to load listings. Please try again."
            detail={listings.error.message}
            onRetry={listings.isFetchNextPageError ? listings.fetchNextPage : listings.refetch}
            replacesRouteContent={items.length === 0}
          />
        </div>
      )}
      {listings.hasNextPage && !listings.isError && (
        <LoadMore auto loading={listings.isFetchingNextPage} onLoadMore={() => listings.fetchNextPage()}>
          {listings.isFetchingNextPage ? 'Loading more…' : 'Load more'}
        </LoadMore>
      )}
      {!mayHaveMore && items.length > 0 && !listings.isPlaceholderData && !listings.isError && (
        <p className="pt-8 text-center text-ink-faint text-sm">
          You've reached the end.{' '}
          <Link to="/sold" className="link whitespace-nowrap">
            See Recently Sold deals →
          </Link>
        </p>
      )}
    </>
  )
}
