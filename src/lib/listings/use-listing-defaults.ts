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

  const isRead = stored.data !== undefined

  /**
   * Writes the saved terms to the cache. A refetch would take too long: the next listing may be started right
   * away and uses the cached terms.
   */
  async function keep(prefs: SellerPrefs | null) {
    // A pending read would overwrite the new terms with the old ones.
    await queryClient.cancelQueries({ queryKey })
    queryClient.setQueryData(queryKey, prefs)
  }

  async function store(prefs: Partial<SellerPrefs>) {
    // Until the terms have loaded, the form shows blanks, which must not replace the saved terms.
    await keep(await saveSellerPrefs(userId, isRead ? prefs : findChangedPrefs(prefs)))
  }

  const save = useMutation({
    mutationFn: store,
    onSuccess: () => toast.success('Listing defaults updated'),
    onError: (error) => toast.error(error.message || 'Failed to save defaults'),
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
    isRead,
    isSaving: save.isPending,
    isBusy: save.isPending || reset.isPending,
    save: save.mutate,
    reset: reset.mutate,
    /** Saves without a toast, for when another action already reports its own result. */
    store,
  }
}
