import { type ListingCardRow, mapListingRowToCard } from '@/lib/listings/listing-card-data'

type Pictured = Pick<ListingCardRow, 'thumbnail_url' | 'listing_images'>

/** Returns the pictures that buyers see: the photos in order, then the thumbnail if it is not among them. */
export function listPictures({ thumbnail_url, listing_images }: Pictured) {
  const tile = mapListingRowToCard({ thumbnail_url, listing_images })
  const thumbnail = tile.thumbnail_url || tile.image_url
  const photos = (listing_images ?? [])
    .toSorted((a, b) => (a.display_order ?? 0) - (b.display_order ?? 0))
    .map(({ image_url }) => image_url)
  return [...new Set([...photos, ...(thumbnail ? [thumbnail] : [])])].map((url) => ({
    url,
    isThumbnail: url === thumbnail,
  }))
}
