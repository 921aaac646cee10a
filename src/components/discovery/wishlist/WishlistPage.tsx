/*
 * Shows the signed-in user's saved listings, and sends visitors to the login page. The outer
 * component settles who the user is, so the inner one can query with a definite id.
 */
import { useQuery } from '@tanstack/react-query'
import { Link, Navigate } from '@tanstack/react-router'
import { ListingGrid } from '@/components/listings/ListingGrid'
import { Button } from '@/components/ui/button'
import { GrowingList } from '@/components/ui/growing-list'
import { QueryError } from '@/components/ui/query-error'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { wishlistQuery } from '@/lib/discovery/wishlist/wishlist-queries'

export function WishlistPage() {
  const { user, loading } = useAuth()
  if (user) return <Wishlist userId={user.id} />
  // Renders nothing while the session is still loading; redirecting at once would send signed-in
  // users to the login page on a reload. Replacing the history entry keeps the Back button from
  // returning here and being redirected again.
  return !loading && <Navigate to="/login" search={{ redirect: '/wishlist' }} replace />
}

function Wishlist({ userId }: { userId: string }) {
  // The empty default lets the grid render during loading, when the pending flag tells it that the
  // list isn't really empty.
  const { data: listings = [], isPending, isLoadingError, refetch } = useQuery(wishlistQuery(userId))
  return (
    <>
      <h1 className="mb-4">
        Your <span className="bg-gold-sheen bg-clip-text text-transparent">Wishlist</span>
      </h1>
      {isLoadingError ? (
        <QueryError onRetry={refetch} />
      ) : (
        <GrowingList name="wishlist" items={listings} auto>
          {(shown) => <ListingGrid items={shown} loading={isPending} emptyHint={<SavingHint />} />}
        </GrowingList>
      )}
    </>
  )
}

const SavingHint = () => (
  <>
    <p>Tap the heart on a listing to find it here.</p>
    <Button asChild className="mt-2">
      <Link to="/browse">Browse Marketplace</Link>
    </Button>
  </>
)
