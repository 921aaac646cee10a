import { type ListingCardRow, mapListingRowToCard } from '@/lib/listings/listing-card-data'

type Pictured = Pick<ListingCardRow, 'thumbnail_url' | 'listing_images'>

/** All pictures that buyers get to see: the photos in their order, and the thumbnail, if it is not one of them. */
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
