import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { toast } from 'sonner'
import {
  findSetPrefs,
  resetSellerPrefs,
  type SellerPrefs,
  saveSellerPrefs,
  sellerPrefsQuery,
} from './seller-prefs'

export type ListingDefaults = ReturnType<typeof useListingDefaults>

/** The seller's saved terms, and the two things that can be done to them. */
export function useListingDefaults(userId: string) {
  const queryClient = useQueryClient()
  const { queryKey } = sellerPrefsQuery(userId)
  const stored = useQuery(sellerPrefsQuery(userId))

  const save = useMutation({
    mutationFn: (prefs: SellerPrefs) =>
      saveSellerPrefs(userId, stored.isSuccess ? prefs : findSetPrefs(prefs)),
    onSuccess: () => {
      toast.success('Listing defaults updated')
      return queryClient.invalidateQueries({ queryKey })
    },
    onError: (error) => toast.error(error.message || 'Failed to save defaults'),
  })
  const reset = useMutation({
    mutationFn: () => resetSellerPrefs(userId),
    onSuccess: () => {
      queryClient.setQueryData(queryKey, null)
      toast.success('Listing defaults reset')
    },
    onError: (error) => toast.error(error.message || 'Failed to reset defaults'),
  })

  return {
    saved: stored.data ?? null,
    /** Also true after a read that failed. */
    isLoaded: !stored.isPending,
    isSaving: save.isPending,
    isBusy: save.isPending || reset.isPending,
    save: save.mutate,
    reset: reset.mutate,
  }
}
