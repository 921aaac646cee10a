import { useMutation, useQueryClient } from '@tanstack/react-query'
import { toast } from '@/lib/base/toast'
import { addWatch, removeWatch } from '@/lib/portfolio.functions'
import { upsertAlertsForVariant } from '@/lib/price-alerts.functions'
import { type AlertForm, toAlertRules } from './alert-form'
import { markWatchesStale, type WatchedVariant } from './watch-queries'

export type VariantWatch = WatchedVariant & {
  cardName: string
  existingWatchId: string | null
  isWatched: boolean
}

/** The two mutations of the watch dialog. */
export function useVariantWatch(watch: VariantWatch, onDone: () => void) {
  const { cardCode, raritySection, variantIndex, cardName, existingWatchId, isWatched } = watch
  const variant = { cardCode, raritySection, variantIndex }
  const queryClient = useQueryClient()

  const save = useMutation({
    mutationFn: async (form: AlertForm) => {
      const alerts = toAlertRules(form)
      if (!isWatched) await addWatch({ data: { ...variant, name: cardName } })
      await upsertAlertsForVariant({
        data: { ...variant, watchId: existingWatchId, alerts },
      })
    },
    onSuccess: () => {
      void markWatchesStale(queryClient)
      toast.success('Alerts saved')
    },
    onError: (error) => toast.error(error.message || 'Failed to save alerts'),
  })
  const removal = useUnwatch()
  // Passed to `mutate`, so that it isn't called if the dialog was closed in the meantime. Otherwise, it could
  // close a dialog that was opened again.
  const end = { onSuccess: onDone }

  return {
    save: (form: AlertForm) => save.mutate(form, end),
    unwatch: () => (existingWatchId ? removal.mutate(existingWatchId, end) : onDone()),
    isSaving: save.isPending,
    isBusy: save.isPending || removal.isPending,
  }
}

export function useUnwatch() {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: (id: string) => removeWatch({ data: { id } }),
    onSuccess: async () => {
      toast.success('Removed from Watchlist')
      // Keeps the mutation pending until the refetch. Otherwise, the card would still count as watched, and
      // saving alerts would add no new watch.
      await markWatchesStale(queryClient)
    },
    onError: (error) => toast.error(error.message || 'Failed'),
  })
}
