import { supabase } from '@/lib/backend/supabase'
import { compressImage } from '@/lib/base/images/compress-image'
import { newId } from '@/lib/base/new-id'
import { listingPhotoPath, listingThumbnailPath, type PhotoOwner } from './listing-photo-paths'
import type { PhotoRole } from './listing-photos'

const YEAR_IN_SECONDS = '31536000'

/**
 * Puts a photo into the bucket `listing-images` and returns its public address. Never replaces a stored file:
 * what staff approved stays as it is.
 */
export async function uploadListingImage(path: string, file: File, signal?: AbortSignal): Promise<string> {
  const bucket = supabase.storage.from('listing-images', signal)
  const { error } = await bucket.upload(path, file, {
    contentType: file.type,
    cacheControl: YEAR_IN_SECONDS,
    upsert: false,
  })
  if (error) throw error
  return bucket.getPublicUrl(path).data.publicUrl
}

/** When an upload began, which names its files, and what stops it. */
type Upload = { stamp: number; signal?: AbortSignal }

/** What has been uploaded so far. The next try goes on from there. */
export type UploadedPhotos = Map<File, { id: string; image_url: string; display_order: number }>

/** Shrinks and uploads one photo after another. Returns their rows; without a place they stand in their order. */
export async function uploadListingPhotos(
  owner: PhotoOwner,
  photos: readonly { file: File; role?: PhotoRole; display_order?: number }[],
  { uploaded, stamp, signal }: Upload & { uploaded: UploadedPhotos },
) {
  const rows = []
  for (const [index, { file, role, display_order = index }] of photos.entries()) {
    let photo = uploaded.get(file)
    if (!photo) {
      const shrunk = await compressImage(file)
      const path = listingPhotoPath(owner, stamp, display_order, shrunk)
      photo = { id: newId(), image_url: await uploadListingImage(path, shrunk, signal), display_order }
    } else if (photo.display_order !== display_order) {
      // The last try may have stored its row, and stored rows can't be changed.
      photo = { ...photo, id: newId(), display_order }
    }
    uploaded.set(file, photo)
    rows.push({ ...photo, listing_id: owner.listingId, role })
  }
  return rows
}

/** Returns the address that belongs into the listing's `thumbnail_url`. */
export async function uploadListingThumbnail(
  owner: PhotoOwner,
  photo: File,
  { stamp, signal }: Upload,
): Promise<string> {
  const file = await compressImage(photo, { maxDim: 800, quality: 0.85 })
  return uploadListingImage(listingThumbnailPath(owner, stamp, file), file, signal)
}
