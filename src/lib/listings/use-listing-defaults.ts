import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { toast } from '@/lib/base/toast'
import {
  findChangedPrefs,
  resetSellerPrefs,
  type SellerPrefs,
  saveSellerPrefs,
  sellerPrefsQuery,
} from './seller-prefs'

export type ListingDefaults = ReturnType<typeof useListingDefaults>

/** The seller's saved terms, and the mutations that save and reset them. */
export function useListingDefaults(userId: string) {
  const queryClient = useQueryClient()
  const { queryKey } = sellerPrefsQuery(userId)
  const stored = useQuery(sellerPrefsQuery(userId))

  /**
   * Writes the saved terms to the cache. A refetch would take too long: the next listing may be started right
   * away and uses the cached terms.
   */
  async function keep(prefs: SellerPrefs | null) {
    // A pending read would overwrite the new terms with the old ones.
    await queryClient.cancelQueries({ queryKey })
    queryClient.setQueryData(queryKey, prefs)
  }

  async function store(prefs: SellerPrefs) {
    await keep(await saveSellerPrefs(userId, findChangedPrefs(prefs, stored.data ?? undefined)))
  }

  const save = useMutation({
    mutationFn: store,
    onSuccess: () => toast.success('Listing defaults updated'),
    onError: (error) => {
      toast.error(error.message || 'Failed to save defaults')
      // The terms may have been saved anyway, and the next save compares with them.
      void queryClient.invalidateQueries({ queryKey })
    },
  })
  const reset = useMutation({
    mutationFn: () => resetSellerPrefs(userId),
    onSuccess: async () => {
      await keep(null)
      toast.success('Listing defaults reset')
    },
    onError: (error) => toast.error(error.message || 'Failed to reset defaults'),
  })

  return {
    saved: stored.data ?? null,
    isLoading: stored.isPending,
    isRead: stored.data !== undefined,
    isSaving: save.isPending,
    isBusy: save.isPending || reset.isPending,
    save: save.mutate,
    reset: reset.mutate,
    /** Saves without a toast, for when another action already reports its own result. */
    store,
  }
}
