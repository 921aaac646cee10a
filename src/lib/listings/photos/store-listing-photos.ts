import { supabase } from '@/lib/backend/supabase'
import { compressImage } from '@/lib/base/images/compress-image'
import { listingPhotoPath, listingThumbnailPath, type PhotoOwner } from './listing-photo-paths'
import type { PhotoRole } from './listing-photos'

const YEAR_IN_SECONDS = '31536000'

/**
 * Puts a photo into the bucket `listing-images` and returns its public address. Never replaces a stored file:
 * what staff approved stays as it is.
 */
export async function uploadListingImage(path: string, file: File): Promise<string> {
  const bucket = supabase.storage.from('listing-images')
  const { error } = await bucket.upload(path, file, {
    contentType: file.type,
    cacheControl: YEAR_IN_SECONDS,
    upsert: false,
  })
  if (error) throw error
  return bucket.getPublicUrl(path).data.publicUrl
}

/** Shrinks, uploads and lists one photo, and returns its row. After a failure it can be tried again, with a new `stamp`. */
export async function storeListingPhoto(
  owner: PhotoOwner,
  photo: { file: File; displayOrder: number; role?: PhotoRole },
  stamp = Date.now(),
) {
  const file = await compressImage(photo.file)
  const url = await uploadListingImage(listingPhotoPath(owner, stamp, photo.displayOrder, file), file)
  const { data } = await supabase
    .from('listing_images')
    .insert({
      listing_id: owner.listingId,
      image_url: url,
      display_order: photo.displayOrder,
      role: photo.role ?? null,
    })
    .select('id, image_url, display_order')
    .single()
    .throwOnError()
  return data
}

/** Returns the address that belongs into the listing's `thumbnail_url`. */
export async function uploadListingThumbnail(
  owner: PhotoOwner,
  photo: File,
  stamp = Date.now(),
): Promise<string> {
  const file = await compressImage(photo, { maxDim: 800, quality: 0.85 })
  return uploadListingImage(listingThumbnailPath(owner, stamp, file), file)
}
