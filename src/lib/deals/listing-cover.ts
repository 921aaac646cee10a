import { findCover } from '@/lib/listings/listing-card-data'

/** For a `select` of listings whose picture `coverOf` is to find. */
export const COVER_COLUMNS = 'thumbnail_url, listing_images(image_url, display_order)' as const

type Pictured = {
  thumbnail_url: string | null
  listing_images: { image_url: string; display_order: number }[]
}

/** The small picture of a listing: its thumbnail, else its first photo. */
export function coverOf(listing: Pictured | null): string | null {
  return listing?.thumbnail_url ?? findCover(listing?.listing_images)?.image_url ?? null
}
