import { SavedSearchesList } from '@/components/discovery/saved-searches/SavedSearchesList'
import { SavedListings } from './SavedListings'

export function SavedTab({ userId }: { userId: string }) {
  return (
    <div className="grid grid-cols-1 gap-3">
      <h3>Your Saved Items</h3>
      <SavedListings userId={userId} />
      <div className="mt-3">
        <h3>Saved Searches</h3>
        <p className="text-ink-soft text-sm">Get notified when new listings match your filters.</p>
      </div>
      <SavedSearchesList userId={userId} />
    </div>
  )
}
