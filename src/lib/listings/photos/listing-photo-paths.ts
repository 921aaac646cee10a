import { photoExtension } from '@/lib/base/images/photo-types'

export type PhotoOwner = { sellerId: string; listingId: string }

/** Returns a photo's path in the bucket `listing-images`. `stamp` is the time of the upload in ms. */
export function listingPhotoPath(
  { sellerId, listingId }: PhotoOwner,
  stamp: number,
  displayOrder: number,
  file: Blob,
): string {
  return `${sellerId}/${listingId}/${stamp}-${displayOrder}.${photoExtension(file)}`
}

export function listingThumbnailPath({ sellerId, listingId }: PhotoOwner, stamp: number, file: Blob): string {
  return `${sellerId}/${listingId}/${stamp}-thumb.${photoExtension(file)}`
}
