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

/** The two writes of the watch dialog. */
export function useVariantWatch(watch: VariantWatch, onDone: () => void) {
  const { cardCode, raritySection, variantIndex, cardName, existingWatchId, isWatched } = watch
  const variant = { cardCode, raritySection, variantIndex }
  const queryClient = useQueryClient()

  function finish(message: string) {
    markWatchesStale(queryClient)
    toast.success(message)
    onDone()
  }

  const save = useMutation({
    mutationFn: async (form: AlertForm) => {
      if (!isWatched) await addWatch({ data: { ...variant, name: cardName } })
      await upsertAlertsForVariant({
        data: { ...variant, watchId: existingWatchId, alerts: toAlertRules(form) },
      })
    },
    onSuccess: () => finish('Alerts saved'),
    onError: (error) => toast.error(error.message || 'Failed to save alerts'),
  })
  const removal = useMutation({
    mutationFn: (id: string) => removeWatch({ data: { id } }),
    onSuccess: () => finish('Removed from Watchlist'),
    onError: (error) => toast.error(error.message || 'Failed'),
  })

  return {
    save: save.mutate,
    unwatch: () => (existingWatchId ? removal.mutate(existingWatchId) : onDone()),
    isSaving: save.isPending,
    isBusy: save.isPending || removal.isPending,
  }
}
