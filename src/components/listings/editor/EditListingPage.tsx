import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link, Navigate } from '@tanstack/react-router'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { Spinner } from '@/components/ui/spinner'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { editedListingQuery } from '@/lib/listings/editor/edited-listing-queries'
import { ListingEditor } from './ListingEditor'

const route = getRouteApi('/listing_/$id/edit')

export function EditListingPage() {
  const { id } = route.useParams()
  const { loading, user, isAdmin } = useAuth()
  const {
    data: listing,
    isPending,
    isError,
    refetch,
  } = useQuery({ ...editedListingQuery(id), enabled: !!user })

  if (!loading && !user) return <Navigate to="/login" replace />
  if (loading || isPending) {
    return (
      <div className="grid place-items-center py-24">
        <Spinner label="Loading the listing…" />
      </div>
    )
  }
  if (!listing) {
    return (
      <EmptyState
        title="Listing not found."
        action={isError ? <Button onClick={() => refetch()}>Try again</Button> : <BackToProfile />}
      />
    )
  }
  if (listing.seller_id !== user?.id && !isAdmin) {
    return <EmptyState title="You don't have permission to edit this listing." action={<BackToProfile />} />
  }
  return <ListingEditor key={listing.id} listing={listing} isAdmin={isAdmin} />
}

function BackToProfile() {
  return (
    <Button asChild>
      <Link to="/profile">Back to profile</Link>
    </Button>
  )
}
