/** For a `select` of listings whose picture `coverOf` is to find. */
export const COVER_COLUMNS = 'thumbnail_url, listing_images(image_url, display_order)' as const

type Pictured = {
  thumbnail_url: string | null
  listing_images: { image_url: string; display_order: number }[]
}

/** The small picture of a listing: its thumbnail, else its first photo. */
export function coverOf(listing: Pictured | null): string | null {
  const photos = [...(listing?.listing_images ?? [])].sort((a, b) => a.display_order - b.display_order)
  return listing?.thumbnail_url ?? photos[0]?.image_url ?? null
}
