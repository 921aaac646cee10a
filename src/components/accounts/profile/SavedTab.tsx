import { SavedSearchesList } from '@/components/discovery/saved-searches/SavedSearchesList'
import { SavedItemsList } from './SavedItemsList'

export function SavedTab({ userId }: { userId: string }) {
  return (
    <div className="grid grid-cols-1 gap-3">
      <div>
        <h3>Your Saved Items</h3>
        <p className="text-ink-soft text-sm">Listings, auctions, LF posts, and cards you're watching.</p>
      </div>
      <SavedItemsList userId={userId} />
      <div className="mt-3">
        <h3>Saved Searches</h3>
        <p className="text-ink-soft text-sm">
          Get notified when new listings or LF posts match your filters.
        </p>
      </div>
      <SavedSearchesList userId={userId} />
    </div>
  )
}
