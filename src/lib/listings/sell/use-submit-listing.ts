import { useMutation } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { isOutcomeUnknown } from '@/lib/backend/send-with-retries'
import { toast } from '@/lib/base/toast'
import type { ListingPhotosState } from '@/lib/listings/photos/use-listing-photos'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'
import { toDefaults, toListingRow } from './sell-row'
import { prepareSubmission } from './submit-listing'
import type { SellFormState } from './use-sell-form'

/** Submits the listing, and then opens the seller's own listings, where it waits for approval. */
export function useSubmitListing(
  userId: string,
  { form, defaults }: SellFormState,
  pictures: ListingPhotosState,
) {
  const [submit] = useState(prepareSubmission)
  const refresh = useRefreshListings()
  const navigate = useNavigate()
  return useMutation({
    mutationFn: async (signal: AbortSignal) => {
      const thumbnail = pictures.thumbnail?.file ?? null
      await submit({ row: toListingRow(form, userId), photos: pictures.photos, thumbnail }, signal)
      // Errors are ignored here, because the listing itself has been submitted. The seller will see the old
      // terms next time.
      if (form.isSavingTerms) await defaults.store(toDefaults(form)).catch(() => {})
    },
    onSuccess: (_, signal) => {
      toast.success('Listing submitted! Pending admin approval.')
      void refresh()
      if (!signal.aborted) navigate({ to: '/profile', ignoreBlocker: true })
    },
    onError: (error, signal) => {
      // The listing may have been saved anyway, with only the response lost.
      void refresh()
      toast.error(error.message || 'Failed to create listing', {
        description: signal.aborted
          ? isOutcomeUnknown(error) &&
            'It may have been submitted anyway. Check the listings in your profile.'
          : 'Everything you entered is still here. Submit again to continue.',
      })
    },
  })
}
