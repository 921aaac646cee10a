import { findCover } from '@/lib/listings/listing-card-data'

/** The columns that `coverOf` needs, for a `select` of listings. */
export const COVER_COLUMNS = 'thumbnail_url, listing_images(image_url, display_order)' as const

type Pictured = {
  thumbnail_url: string | null
  listing_images: { image_url: string; display_order: number }[]
}

/** The small picture of a listing: its thumbnail, else its first photo. */
export function coverOf(listing: Pictured | null): string | null {
  return listing?.thumbnail_url ?? findCover(listing?.listing_images)?.image_url ?? null
}
