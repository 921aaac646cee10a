import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { useRef } from 'react'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import {
  addListingPhotos,
  type UploadedPhotos,
  uploadListingPhotos,
  uploadListingThumbnail,
} from '@/lib/listings/photos/store-listing-photos'
import { updateListingReference } from '@/lib/listings/update-listing-reference'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'
import { type EditedListing, type EditHistoryEntry, editedListingQuery } from './edited-listing-queries'
import type { ListingEdit } from './use-listing-edit'

/**
 * Uploads the new files first, because they take long, and changes the listing when all are there. Every step can be
 * repeated, so a save that failed half-way is simply run again.
 */
export function useSaveListing(listing: EditedListing, edit: ListingEdit, isAdmin: boolean) {
  const queryClient = useQueryClient()
  const refresh = useRefreshListings()
  const navigate = useNavigate()
  const uploaded = useRef<UploadedPhotos>(new Map())
  const triedIds = useRef<string[]>([])
  const storedThumbnail = useRef<{ file: File; url: string }>(null)
  const owner = { sellerId: listing.seller_id, listingId: listing.id }

  /** The listing keeps its old thumbnail when the new one can't be stored; the rest of the save matters more. */
  async function storeThumbnail(signal: AbortSignal): Promise<{ thumbnail_url?: string }> {
    const file = edit.photos.thumbnail?.file
    if (!file) return {}
    try {
      if (storedThumbnail.current?.file !== file) {
        const url = await uploadListingThumbnail(owner, file, { stamp: Date.now(), signal })
        storedThumbnail.current = { file, url }
      }
      return { thumbnail_url: storedThumbnail.current.url }
    } catch (error) {
      if (!signal.aborted) console.warn('The listing kept its old thumbnail:', error)
      return {}
    }
  }

  return useMutation({
    mutationFn: async (signal: AbortSignal) => {
      const { added, removed } = edit.photos
      const firstPlace = Math.max(0, ...listing.listing_images.map((image) => image.display_order)) + 1
      const images = await uploadListingPhotos(
        owner,
        added.map(({ file }) => ({ file })),
        { firstPlace, uploaded: uploaded.current, stamp: Date.now(), signal },
      )
      const thumbnail = await storeThumbnail(signal)
      signal.throwIfAborted()

      // A failed try may have stored photos that the seller has taken out or moved since.
      const outdated = triedIds.current.filter((id) => !images.some((one) => one.id === id))
      triedIds.current = [...outdated, ...images.map(({ id }) => id)]
      if (images.length > 0) await addListingPhotos(images)
      const ids = [...removed.map(({ id }) => id), ...outdated]
      if (ids.length > 0) {
        await supabase.from('listing_images').delete().in('id', ids).throwOnError()
      }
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
    onSuccess: async ({ status, edit_history }, signal) => {
      // Only the database knows: staff may have approved the listing since it was opened, and photos of a try that
      // failed count, too.
      const latest = (edit_history as EditHistoryEntry[]).at(-1)
      const isReturned = status === 'needs_review' && latest?.major && !isAdmin
      toast.success(isReturned ? 'Saved — listing returned to review for major edits' : 'Changes saved')
      void refresh()
      if (!signal.aborted) await navigate({ to: '/profile' })
      await queryClient.invalidateQueries(editedListingQuery(listing.id))
    },
    onError: (error) => toast.error(error.message || 'Failed to save'),
  })
}
