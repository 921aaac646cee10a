/*
 * Renders two views of the browse page, one for Looking For requests and one for auctions. Each
 * view turns the current browse search into a query and reports to the loading diagnostics while
 * that query is pending. The same query object then goes to both the count line and the list, so
 * the number and the rows come from one result.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { GavelIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { AuctionList } from '@/components/community/auctions/AuctionList'
import { LFList } from '@/components/community/lf/LFList'
import { EmptyState } from '@/components/ui/empty-state'
import { pluralize } from '@/lib/base/pluralize'
import { useLoadingDiagnostics } from '@/lib/base/use-loading-diagnostics'
import { browseAuctionsQuery } from '@/lib/community/auctions/auction-list-queries'
import { browseLfQuery } from '@/lib/community/lf/lf-list-queries'
import { useBrowseSearch } from '@/lib/discovery/browse/use-browse-search'

/**
 * Spread into both diagnostics calls, which add only what differs between the views: the active
 * flag and the two names.
 */
const LOADING = { kind: 'loading-wrapper', replacesRouteContent: true }

export function BrowseLfView() {
  const posts = useQuery(browseLfQuery(useBrowseSearch().search))
  useLoadingDiagnostics({
    ...LOADING,
    active: posts.isPending,
    routeName: '/browse?view=lf',
    componentName: 'BrowseLFLoading',
  })
  return (
    <>
      <CountLine query={posts} thing="Looking For request">
        <Link to="/lf/new">Post LF</Link>
      </CountLine>
      <LFList query={posts} />
    </>
  )
}

export function BrowseAuctionsView() {
  // Kept in a variable because it is needed twice: for the query, and for the empty state, whose
  // title depends on whether text was searched for.
  const { search } = useBrowseSearch()
  const auctions = useQuery(browseAuctionsQuery(search))
  useLoadingDiagnostics({
    ...LOADING,
    active: auctions.isPending,
    routeName: '/browse?view=auctions',
    componentName: 'BrowseAuctionsLoading',
  })
  return (
    <>
      <CountLine query={auctions} thing="active auction">
        <Link to="/auctions/new">New Auction</Link>
      </CountLine>
      <AuctionList
        query={auctions}
        empty={
          <EmptyState
            icon={GavelIcon}
            title={search.q ? 'No auctions match.' : 'No live auctions right now.'}
          >
            <Link to="/auctions/new" className="link">
              Start one
            </Link>
          </EmptyState>
        }
      />
    </>
  )
}

/**
 * Asks only for the two query fields that the line reads, so results with different row types both
 * fit.
 */
type CountLineProps = { query: { isPending: boolean; data?: unknown[] }; thing: string; children: ReactNode }

/**
 * An empty array is truthy, so zero rows still show a count. If the query failed without data,
 * `data` is undefined and the paragraph stays blank, while the link in `children` remains.
 */
function CountLine({ query: { isPending, data }, thing, children }: CountLineProps) {
  return (
    <div className="mb-3 flex items-center justify-between gap-3 border-line border-t pt-3 text-sm [&>a]:link">
      <p className="font-semibold">{isPending ? 'Loading…' : data && pluralize(data.length, thing)}</p>
      {children}
    </div>
  )
}
