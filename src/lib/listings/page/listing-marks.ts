import { useQueryClient } from '@tanstack/react-query'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { markKey, useMark } from '@/lib/backend/use-mark'
import { toast } from '@/lib/base/toast'

/** The marks that a member can set on a listing. */
const MARKS = {
  wishlists: {
    totalKey: 'saves-count',
    added: 'Saved to wishlist',
    removed: 'Removed from wishlist',
  },
  listing_interest: {
    totalKey: 'listing-interest-count',
    added: "You're on the backup list. The seller will see your interest.",
    removed: 'Removed from queue',
  },
} as const

export function useListingMark(table: keyof typeof MARKS, listingId: string) {
  const { totalKey, added, removed } = MARKS[table]
  const passGate = useSignInGate(`/listing/${listingId}`)
  const queryClient = useQueryClient()
  const { isOn, change, toggle } = useMark(table, listingId, (isNowOn) => {
    toast.success(isNowOn ? added : removed)
    for (const queryKey of [[totalKey, listingId], ['wishlist'], ['saved-listings']])
      void queryClient.invalidateQueries({ queryKey })
    // Clicks are ignored until the mark has been refetched, so that a double tap doesn't undo itself.
    return queryClient.invalidateQueries({ queryKey: markKey(table, listingId) })
  })
  return { isOn: change.isPending ? change.variables.isOn : isOn, toggle: () => toggle(passGate()) }
}
