/*
 * Stacks the member's saved items above their saved searches, and reveals the searches once the
 * listings query has finished its first load.
 */
import { useQuery } from '@tanstack/react-query'
import { SavedSearchesList } from '@/components/discovery/saved-searches/SavedSearchesList'
import { savedListingsQuery } from '@/lib/discovery/wishlist/wishlist-queries'
import { SavedItemsList } from './SavedItemsList'

export function SavedTab({ userId }: { userId: string }) {
  // The saved searches wait for the list above, which would otherwise push them down.
  const { isLoading } = useQuery(savedListingsQuery(userId))
  // Hiding keeps `SavedSearchesList` mounted, so it can load meanwhile. `isLoading` also ends
  // after a failure, so an error above doesn't keep the searches hidden.
  return (
    <div className="grid grid-cols-1 gap-3">
      <div>
        <h3>Your Saved Items</h3>
        <p className="text-ink-soft text-sm">Listings, auctions, LF posts, and cards you're watching.</p>
      </div>
      <SavedItemsList userId={userId} />
      <div hidden={isLoading} className="mt-3 grid grid-cols-1 gap-3">
        <div>
          <h3>Saved Searches</h3>
          <p className="text-ink-soft text-sm">
            Get notified when new listings or LF posts match your filters.
          </p>
        </div>
        <SavedSearchesList userId={userId} />
      </div>
    </div>
  )
}
