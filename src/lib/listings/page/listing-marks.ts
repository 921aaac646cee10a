import { useQueryClient } from '@tanstack/react-query'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { useMark } from '@/lib/backend/use-mark'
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
    // Refetches the mark, too: clicks are ignored until then, so that a double tap doesn't undo itself.
    const keys = [[table, listingId], [totalKey, listingId], ['wishlist'], ['saved-listings']]
    return Promise.all(keys.map((queryKey) => queryClient.invalidateQueries({ queryKey })))
  })
  return { isOn: change.isPending ? change.variables.isOn : isOn, toggle: () => toggle(passGate()) }
}
