import { useQuery } from '@tanstack/react-query'
import { getRouteApi } from '@tanstack/react-router'
import { useEffect } from 'react'
import { QueryError } from '@/components/ui/query-error'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { isUuid } from '@/lib/base/is-uuid'
import { trackSignal } from '@/lib/discovery/interest/interest-signals'
import { useTrackRecentlyViewed } from '@/lib/discovery/interest/recently-viewed'
import { countListingView, listingQuery } from '@/lib/listings/page/listing-page-queries'
import { ListingDetails } from './ListingDetails'
import { ListingLoading } from './ListingLoading'

const route = getRouteApi('/listing/$id')

export function ListingDetailPage() {
  const { id } = route.useParams()
  // The key resets the input and the photo when another listing opens.
  return isUuid(id) ? <OpenedListing key={id} id={id} /> : <NotFound />
}

function OpenedListing({ id }: { id: string }) {
  const { user } = useAuth()
  // The route's loader has already retried a failed query, so mounting doesn't retry it.
  const {
    data: listing,
    isError,
    isFetching,
    refetch,
  } = useQuery({ ...listingQuery(id), retryOnMount: false })
  useTrackRecentlyViewed(id)
  useEffect(() => countListingView(id), [id])
  useEffect(() => {
    if (!listing) return
    const { game, category, set_name: setName } = listing
    void trackSignal({ type: 'view_listing', targetId: id, game, category, setName })
  }, [id, listing])

  if (listing) return <ListingDetails listing={listing} />
  // The server has queried as a visitor; a member may be able to see more.
  if (listing === null) return user && isFetching ? <ListingLoading /> : <NotFound />
  if (isError) {
    return <QueryError message="Unable to load this listing. Please try again." onRetry={refetch} />
  }
  return <ListingLoading />
}

const NotFound = () => <p className="py-16 text-center text-ink-soft">Not found.</p>
