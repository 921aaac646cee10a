import { useMutation } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { toast } from '@/lib/base/toast'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'
import type { EditedListing } from './edited-listing-queries'
import { prepareSave } from './save-listing'
import type { ListingEdit } from './use-listing-edit'

export function useSaveListing(listing: EditedListing, edit: ListingEdit, isAdmin: boolean) {
  const [save] = useState(() => prepareSave(listing))
  const refresh = useRefreshListings()
  const navigate = useNavigate()
  return useMutation({
    mutationFn: (signal: AbortSignal) => {
      const { photos } = edit
      return save({ columns: edit.toColumns(), photos, thumbnail: photos.thumbnail?.file ?? null }, signal)
    },
    onSuccess: async ({ status }, signal) => {
      // Only the database knows the new status: staff may have decided on the listing since it was opened.
      const isReturned = status === 'needs_review' && !isAdmin
      toast.success(isReturned ? 'Saved — listing returned to review for major edits' : 'Changes saved')
      void refresh()
      if (!signal.aborted) await navigate({ to: '/profile' })
    },
    onError: (error) => {
      toast.error(error.message || 'Failed to save')
      // The changes may have been saved anyway, with only the response lost.
      void refresh()
    },
  })
}
