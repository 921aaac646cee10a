/*
 * Serves the listings browser from its URL. `readBrowseSearch` reads the search values, which feed
 * the listing query, the activity query and the head. The middleware drops `view=active` and
 * `sort=newest` from links, so the default view keeps a plain URL.
 */
import { createFileRoute, stripSearchParams } from '@tanstack/react-router'
import { BrowsePage } from '@/components/discovery/browse/BrowsePage'
import { browseHead } from '@/lib/discovery/browse/browse-head'
import { browseListingsQuery } from '@/lib/discovery/browse/browse-queries'
import { readBrowseSearch } from '@/lib/discovery/browse/browse-search'
import { marketplaceActivityQuery } from '@/lib/discovery/browse/marketplace-activity'

export const Route = createFileRoute('/browse')({
  validateSearch: readBrowseSearch,
  search: { middlewares: [stripSearchParams({ view: 'active', sort: 'newest' })] },
  // The listing query takes the whole search, so a change to any value has to reach the loader.
  loaderDeps: ({ search }) => search,
  loader: ({ context: { queryClient }, deps: search }) => {
    // Both reads start in the browser too. A prefetch resolves even when its query fails, so
    // neither can fail the route.
    const reads = Promise.all([
      queryClient.prefetchInfiniteQuery(browseListingsQuery(search)),
      queryClient.prefetchQuery(marketplaceActivityQuery(search.game)),
    ])
    // Only the server waits: a browser shows the previous tiles until the new ones have loaded.
    if (typeof window === 'undefined') return reads.then(() => {})
  },
  head: ({ match }) => browseHead(match.search),
  component: BrowsePage,
})
