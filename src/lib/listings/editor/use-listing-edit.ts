import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { marketReferenceQuery } from '@/lib/catalogue/market-reference/market-reference-query'
import { MAX_EDITED_PHOTOS } from '@/lib/listings/photos/listing-photos'
import { useListingPhotos } from '@/lib/listings/photos/use-listing-photos'
import type { EditedListing } from './edited-listing-queries'
import { fillEditForm, findNewPlaces, listChangedFields, needsReview, toColumns } from './listing-edit'

export type ListingEdit = ReturnType<typeof useListingEdit>

export function useListingEdit(listing: EditedListing, isAdmin: boolean) {
  const stored = fillEditForm(listing)
  const [form, setForm] = useState(stored)
  const variant = useEditedVariant(listing, form.game)
  const photos = useEditedPhotos(listing)

  const changed = listChangedFields(form, listing, {
    isVariantChanged: variant.isChanged,
    // A new thumbnail needs a review as well: it is the photo that the marketplace shows.
    arePhotosChanged: photos.removed.length > 0 || photos.added.length > 0 || photos.thumbnail !== null,
  })

  return {
    form,
    change: (changes: Partial<typeof form>) => setForm((form) => ({ ...form, ...changes })),
    variant,
    photos,
    changed,
    isSold: listing.sold_at !== null,
    isAutoPriced: listing.auto_pricing_status === 'active' && listing.sold_at === null,
    needsReview: !isAdmin && needsReview(listing.status, changed),
    isEmpty: changed.length === 0 && form.quantity === stored.quantity,
    toColumns: () => ({
      ...toColumns(form, listing),
      market_reference_variant: variant.isChanged ? variant.value : listing.market_reference_variant,
      market_reference_variant_key: variant.isChosen ? variant.value : listing.market_reference_variant_key,
      thumbnail_url: photos.storedThumbnail,
    }),
  }
}

/** The print that a Pokémon listing is about, and its market reference. */
function useEditedVariant(listing: EditedListing, game: string) {
  const [picked, setPicked] = useState<{ variant: string; isOnly: boolean }>()
  const cardId = game === 'pokemon' ? listing.market_reference_card_id : null
  const value = picked?.variant ?? listing.market_reference_variant
  const isChanged = Boolean(cardId) && value !== listing.market_reference_variant
  const request =
    cardId && isChanged ? ({ game: 'pokemon', cardId, variantKey: value || undefined } as const) : null
  const { data: reference } = useQuery(marketReferenceQuery(request))
  return {
    cardId,
    value,
    isChanged,
    isChosen: isChanged && picked?.isOnly === false,
    reference,
    onPick: (variant: string, isOnly: boolean) => setPicked({ variant, isOnly }),
  }
}

function useEditedPhotos({ listing_images, thumbnail_url }: EditedListing) {
  const { photos: files, onPhotosChange, onPhotosAdd, thumbnail, onPickThumbnail } = useListingPhotos()
  const [removedIds, setRemovedIds] = useState<readonly string[]>([])
  const kept = listing_images.filter(({ id }) => !removedIds.includes(id))
  const removed = listing_images.filter(({ id }) => removedIds.includes(id))
  const places = findNewPlaces(listing_images, removed, files.length)
  const added = files.map(({ id, file, url }, index) => ({ id, file, url, display_order: places[index]! }))
  /** The photos in the order of the listing's page. The first one is the cover. */
  const all = [...kept, ...added].sort((a, b) => a.display_order - b.display_order)

  // The saved thumbnail was most likely made from the cover, so tiles must not show it once that photo is
  // removed.
  const isCoverRemoved = removedIds.includes(listing_images[0]?.id ?? '')
  const isCoverNew = isCoverRemoved && all[0] === added[0]
  return {
    all,
    kept,
    removed,
    added,
    add: (chosen: readonly File[]) => onPhotosAdd(chosen, '', MAX_EDITED_PHOTOS - kept.length),
    remove: (id: string) =>
      files.some((photo) => photo.id === id)
        ? onPhotosChange(files.filter((photo) => photo.id !== id))
        : setRemovedIds([...removedIds, id]),
    restore: (id: string) => setRemovedIds(removedIds.filter((removed) => removed !== id)),
    thumbnail: thumbnail?.isManual || isCoverNew ? thumbnail : null,
    /** If this is `null`, tiles show the cover. */
    storedThumbnail: isCoverRemoved ? null : thumbnail_url,
    onPickThumbnail,
  }
}
