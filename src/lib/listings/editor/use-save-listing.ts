import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { useRef } from 'react'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { storeListingPhoto, uploadListingThumbnail } from '@/lib/listings/photos/store-listing-photos'
import { updateListingReference } from '@/lib/listings/update-listing-reference'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'
import { type EditedListing, type EditHistoryEntry, editedListingQuery } from './edited-listing-queries'
import type { ListingEdit } from './use-listing-edit'

/**
 * Stores the photos one by one, then the rest in one write. What is stored counts as such at once, so that a save
 * that failed half-way goes on with what is missing.
 */
export function useSaveListing(listing: EditedListing, edit: ListingEdit, isAdmin: boolean) {
  const queryClient = useQueryClient()
  const refresh = useRefreshListings()
  const navigate = useNavigate()
  const storedThumbnail = useRef<{ file: File; url: string }>(null)
  const owner = { sellerId: listing.seller_id, listingId: listing.id }
  const { queryKey } = editedListingQuery(listing.id)

  function changeImages(
    change: (images: EditedListing['listing_images']) => EditedListing['listing_images'],
  ) {
    queryClient.setQueryData(
      queryKey,
      (stored) => stored && { ...stored, listing_images: change(stored.listing_images) },
    )
  }

  async function storePhotos() {
    const { added, removed, setAdded } = edit.photos
    const firstPlace = Math.max(0, ...listing.listing_images.map((image) => image.display_order)) + 1
    for (const [place, { file }] of added.entries()) {
      const image = await storeListingPhoto(owner, { file, displayOrder: firstPlace + place })
      changeImages((images) => [...images, image])
      setAdded(added.slice(place + 1))
    }
    if (removed.length === 0) return
    const ids = removed.map(({ id }) => id)
    await supabase.from('listing_images').delete().in('id', ids).throwOnError()
    changeImages((images) => images.filter(({ id }) => !ids.includes(id)))
  }

  /** The listing keeps its old thumbnail when the new one can't be stored; the rest of the save matters more. */
  async function storeThumbnail(): Promise<{ thumbnail_url?: string }> {
    const file = edit.photos.thumbnail?.file
    if (!file) return {}
    try {
      if (storedThumbnail.current?.file !== file) {
        storedThumbnail.current = { file, url: await uploadListingThumbnail(owner, file) }
      }
      return { thumbnail_url: storedThumbnail.current.url }
    } catch (error) {
      console.warn('The listing kept its old thumbnail:', error)
      return {}
    }
  }

  return useMutation({
    mutationFn: async () => {
      await storePhotos()
      const thumbnail = await storeThumbnail()
      const { data } = await supabase
        .from('listings')
        // The time marks a save; the database writes its own, and the history with it.
        .update({ ...edit.toColumns(), ...thumbnail, last_edited_at: new Date().toISOString() })
        .eq('id', listing.id)
        .select('status, edit_history')
        .maybeSingle()
        .throwOnError()
      if (!data) throw new Error("You can't change this listing.")
      if (edit.variant.isChanged) await updateListingReference(listing.id)
      return data
    },
    onSuccess: async ({ status, edit_history }) => {
      // Only the database knows: staff may have approved the listing since it was opened, and photos of a try that
      // failed count, too.
      const latest = (edit_history as EditHistoryEntry[]).at(-1)
      const isReturned = status === 'needs_review' && latest?.major && !isAdmin
      toast.success(isReturned ? 'Saved — listing returned to review for major edits' : 'Changes saved')
      void refresh()
      await navigate({ to: '/profile' })
    },
    onError: (error) => toast.error(error.message || 'Failed to save'),
    // After a failure, too: photos that were stored may have sent the listing to review.
    onSettled: () => queryClient.invalidateQueries({ queryKey }),
  })
}
