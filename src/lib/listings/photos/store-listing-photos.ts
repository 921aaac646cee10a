import { supabase } from '@/lib/backend/supabase'
import { compressImage } from '@/lib/base/images/compress-image'
import { newId } from '@/lib/base/new-id'
import { listingPhotoPath, listingThumbnailPath, type PhotoOwner } from './listing-photo-paths'
import type { PhotoRole } from './listing-photos'

const YEAR_IN_SECONDS = '31536000'

/**
 * Uploads a photo to the bucket `listing-images` and returns its public URL. Never replaces an existing file,
 * so that photos can't change after their approval.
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

/** The start time of an upload (ms), which becomes part of the file names, and the signal that aborts it. */
type Upload = { stamp: number; signal?: AbortSignal }

/** The photos that have been uploaded so far, which the next attempt reuses. */
export type UploadedPhotos = Map<File, { id: string; image_url: string; display_order: number }>

/**
 * Shrinks and uploads one photo after another. Returns their rows. Without a `display_order`, photos keep the
 * order of the list.
 */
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
      // The last attempt may have saved this photo's row, which can't be changed, so the photo gets a new
      // one.
      photo = { ...photo, id: newId(), display_order }
    }
    uploaded.set(file, photo)
    rows.push({ ...photo, listing_id: owner.listingId, role })
  }
  return rows
}

/** Shrinks and uploads a thumbnail. Returns the URL for the listing's `thumbnail_url`. */
export async function uploadListingThumbnail(
  owner: PhotoOwner,
  photo: File,
  { stamp, signal }: Upload,
): Promise<string> {
  const file = await compressImage(photo, { maxDim: 800, quality: 0.85 })
  return uploadListingImage(listingThumbnailPath(owner, stamp, file), file, signal)
}
