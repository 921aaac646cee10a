import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { toast } from '@/lib/base/toast'
import type { ListingPhotosState } from '@/lib/listings/photos/use-listing-photos'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'
import { toDefaults, toListingRow } from './sell-row'
import { prepareSubmission } from './submit-listing'
import type { SellFormState } from './use-sell-form'

/** Sends the listing off, and the seller to their own listings, where it waits for approval. */
export function useSubmitListing(
  userId: string,
  { form, defaults }: SellFormState,
  pictures: ListingPhotosState,
) {
  const [submit] = useState(prepareSubmission)
  const queryClient = useQueryClient()
  const refresh = useRefreshListings()
  const navigate = useNavigate()
  return useMutation({
    mutationFn: async () => {
      await submit({
        row: toListingRow(form, userId),
        photos: pictures.photos,
        thumbnail: pictures.thumbnail?.file ?? null,
      })
      // The listing counts; terms that could not be kept show up as such the next time.
      if (form.isSavingTerms) await defaults.store(toDefaults(form)).catch(() => {})
    },
    onSuccess: () => {
      toast.success('Listing submitted! Pending admin approval.')
      void refresh()
      queryClient.invalidateQueries({ queryKey: ['seller-prefs'] })
      navigate({ to: '/profile', ignoreBlocker: true })
    },
    onError: (error) =>
      toast.error(isOffline(error) ? 'Failed to create listing' : error.message, {
        description: 'Everything you entered is still here. Submit again to go on.',
      }),
  })
}

/** What browsers say when a request never got through tells a seller nothing. */
function isOffline({ message }: Error): boolean {
  return !message || /failed to fetch|load failed|networkerror/i.test(message)
}
