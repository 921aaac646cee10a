import type { TablesUpdate } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import {
  type UploadedPhotos,
  uploadListingPhotos,
  uploadListingThumbnail,
} from '@/lib/listings/photos/store-listing-photos'
import { updateListingReference } from '@/lib/listings/update-listing-reference'
import type { EditedListing } from './edited-listing-queries'
import { pickChanges } from './listing-edit'

type StoredPhoto = EditedListing['listing_images'][number]

type ListingSave = {
  columns: TablesUpdate<'listings'>
  photos: {
    kept: readonly StoredPhoto[]
    removed: readonly StoredPhoto[]
    added: readonly { file: File; display_order: number }[]
  }
  /** Replaces the saved thumbnail. */
  thumbnail: File | null
}

/**
 * Returns a function that saves a listing from the editor. Files are uploaded first, because that takes long;
 * then everything is saved, or nothing.
 *
 * A save that seems to fail may have succeeded, if only its response was lost. So the next save also reverts
 * what the seller has undone in the meantime, and uploads only the missing files.
 */
export function prepareSave(listing: EditedListing) {
  const owner = { sellerId: listing.seller_id, listingId: listing.id }
  const uploaded: UploadedPhotos = new Map()
  const thumbnails = new Map<File, string>()
  let sentColumns: TablesUpdate<'listings'> = {}
  const sentPhotoIds = new Set<string>()

  /** Uploads the thumbnail. If that fails, the rest is saved without it. */
  async function storeThumbnail(file: File, signal: AbortSignal): Promise<string | undefined> {
    try {
      const url =
        thumbnails.get(file) ?? (await uploadListingThumbnail(owner, file, { stamp: Date.now(), signal }))
      thumbnails.set(file, url)
      return url
    } catch (error) {
      if (!signal.aborted) console.warn('The listing is stored without its new thumbnail:', error)
    }
  }

  return async function save({ columns, photos, thumbnail }: ListingSave, signal: AbortSignal) {
    const { kept, removed, added } = photos
    const images = await uploadListingPhotos(owner, added, { uploaded, stamp: Date.now(), signal })
    const thumbnail_url = thumbnail && (await storeThumbnail(thumbnail, signal))
    signal.throwIfAborted()

    const changes = pickChanges({ ...columns, ...(thumbnail_url && { thumbnail_url }) }, listing, sentColumns)
    const wanted = [...kept.filter(({ id }) => sentPhotoIds.has(id)), ...images]
    const unwanted = new Set([...sentPhotoIds, ...removed.map(({ id }) => id)])
    for (const { id } of wanted) unwanted.delete(id)
    sentColumns = changes
    for (const id of [...unwanted, ...wanted.map((photo) => photo.id)]) sentPhotoIds.add(id)

    const { data } = await supabase
      .rpc('save_listing', {
        _id: listing.id,
        // A new `last_edited_at` tells the database that this is a save. The database replaces it with its
        // own time and writes the edit history.
        _changes: { ...changes, last_edited_at: new Date().toISOString() },
        _photos: wanted,
        _removed: [...unwanted],
      })
      .single()
      .throwOnError()
    if ('market_reference_variant' in changes) await updateListingReference(listing.id)
    return data
  }
}
