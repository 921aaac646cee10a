/*
 * Loads and lays out a breaker's public profile. The id from the address is checked first; then
 * the profile row and six further queries start side by side. The profile row decides between not
 * found, loading, error and the page itself. The other parts fill in as they arrive, and those
 * that fail share one retry notice instead of blocking the page.
 */
import { useQueries, useQuery } from '@tanstack/react-query'
import { getRouteApi } from '@tanstack/react-router'
import { BackLink } from '@/components/ui/back-link'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { isUuid } from '@/lib/base/is-uuid'
import { isRunning } from '@/lib/community/breaks/break-state'
import {
  breakerAccessQuery,
  breakerAuctionsQuery,
  breakerBreaksQuery,
  breakerListingsQuery,
  breakerProfileQuery,
  breakerRatingsQuery,
  breakerTotalsQuery,
} from '@/lib/community/breaks/breaker-queries'
import { BreakerHeader } from './BreakerHeader'
import { BreakerNotFound } from './BreakerNotFound'
import { BreakerAuctions, BreakerListings, BreakerReviews, LiveBanner, RecentBreaks } from './BreakerSections'

const route = getRouteApi('/breakers/$id')

export function BreakerProfile() {
  const { id } = route.useParams()
  // A malformed id goes straight to the not-found view without a query. The key remounts the
  // profile when the id changes, so no component state carries over from one breaker to the next.
  return isUuid(id) ? <OpenedProfile key={id} id={id} /> : <BreakerNotFound />
}

function OpenedProfile({ id }: { id: string }) {
  const { data: breaker, isPending, refetch } = useQuery(breakerProfileQuery(id))
  // Called before the early returns below, as hooks must be, so the parts load alongside the
  // profile and don't wait for it.
  const parts = useQueries({
    queries: [
      breakerAccessQuery(id),
      breakerTotalsQuery(id),
      breakerBreaksQuery(id),
      breakerListingsQuery(id),
      breakerAuctionsQuery(id),
      breakerRatingsQuery(id),
    ],
  })
  // Results come back in the order of the queries above, so a query added or moved there has to be
  // matched here.
  const [access, totals, breaks, listings, auctions, ratings] = parts
  // isLoadingError is true when the first load failed. A failed refresh of data already on screen
  // is not listed, and the old data stays. Retrying refetches the failed parts alone.
  const failed = parts.filter((part) => part.isLoadingError)

  // null is an answer, namely that there is no such breaker, whereas undefined after loading means
  // the request failed and can be retried. The null check must therefore come before the falsy
  // one.
  if (breaker === null) return <BreakerNotFound />
  if (isPending) return <Placeholders count={2} className="h-72" />
  if (!breaker) return <QueryError onRetry={refetch} />
  // The first running break in the list gets the banner. While the breaks are loading this is
  // undefined and no banner shows.
  const live = breaks.data?.find((stream) => isRunning(stream, Date.now()))
  return (
    <div className="grid grid-cols-1 gap-3">
      <BackLink to="/breaks">Back to Breaks</BackLink>
      <BreakerHeader
        breaker={breaker}
        access={access.data}
        totals={totals.data}
        ratings={ratings.data ?? []}
      />
      {live && <LiveBanner stream={live} />}
      {failed.length > 0 && <QueryError compact onRetry={() => failed.map((part) => part.refetch())} />}
      <BreakerListings listings={listings.data ?? []} />
      <BreakerAuctions auctions={auctions.data ?? []} />
      <BreakerReviews ratings={ratings.data ?? []} />
      <RecentBreaks breaks={breaks.data ?? []} />
    </div>
  )
}
