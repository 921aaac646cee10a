import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { marketReferenceQuery } from '@/lib/catalogue/market-reference/market-reference-query'
import { addPhotos } from '@/lib/listings/photos/listing-photos'
import { useListingPhotos } from '@/lib/listings/photos/use-listing-photos'
import type { EditedListing } from './edited-listing-queries'
import {
  fillEditForm,
  isMajorEdit,
  type ListingEditForm,
  listChangedFields,
  toListingChanges,
} from './listing-edit'

export const MAX_EDITED_PHOTOS = 8

export type ListingEdit = ReturnType<typeof useListingEdit>

/**
 * A listing while it is being changed. Only what the user changed is kept here, so that everything else follows
 * the stored listing whenever it is read again.
 */
export function useListingEdit(listing: EditedListing, isAdmin: boolean) {
  const [edits, setEdits] = useState<Partial<ListingEditForm>>({})
  const stored = fillEditForm(listing)
  const form = { ...stored, ...edits }
  const variant = useEditedVariant(listing, form.game)
  const photos = useEditedPhotos(listing)

  const changed = listChangedFields(form, listing, {
    isVariantChanged: variant.isChanged,
    // Staff have to see a new thumbnail as well: it is the photo that the marketplace shows.
    arePhotosChanged: photos.removed.length > 0 || photos.added.length > 0 || photos.thumbnail !== null,
  })

  return {
    form,
    change: (changes: Partial<ListingEditForm>) =>
      setEdits((edits) => dropUnchanged({ ...edits, ...changes }, stored)),
    variant,
    photos,
    changed,
    needsReview: isMajorEdit(changed) && !isAdmin && listing.status !== 'pending',
    isEmpty: changed.length === 0 && form.quantity === stored.quantity,
    toColumns: () => ({
      ...toListingChanges(form, listing),
      ...(variant.isChanged && { market_reference_variant: variant.value }),
    }),
  }
}

function dropUnchanged(edits: Partial<ListingEditForm>, stored: ListingEditForm): Partial<ListingEditForm> {
  return Object.fromEntries(
    Object.entries(edits).filter(([field, value]) => value !== stored[field as keyof ListingEditForm]),
  )
}

/** Which print of its card a Pokémon listing is about, and what that print is worth. */
function useEditedVariant(listing: EditedListing, game: string) {
  const [picked, setPicked] = useState<string>()
  const cardId = game === 'pokemon' ? listing.market_reference_card_id : null
  const value = picked ?? listing.market_reference_variant
  const isChanged = Boolean(cardId) && value !== listing.market_reference_variant
  const request =
    cardId && isChanged ? ({ game: 'pokemon', cardId, variantKey: value || undefined } as const) : null
  const { data: reference } = useQuery(marketReferenceQuery(request))
  return { cardId, value, isChanged, reference, onPick: setPicked }
}

function useEditedPhotos({ listing_images }: EditedListing) {
  const { photos: added, onPhotosChange, thumbnail, onPickThumbnail } = useListingPhotos()
  const [removedIds, setRemovedIds] = useState<readonly string[]>([])
  const kept = listing_images.filter(({ id }) => !removedIds.includes(id))
  const areAllReplaced = kept.length === 0 && removedIds.length > 0
  return {
    kept,
    removed: listing_images.filter(({ id }) => removedIds.includes(id)),
    added,
    count: kept.length + added.length,
    add: (files: readonly File[]) =>
      onPhotosChange(addPhotos(added, files, '', MAX_EDITED_PHOTOS - kept.length)),
    setAdded: onPhotosChange,
    remove: (id: string) => setRemovedIds([...removedIds, id]),
    restore: (id: string) => setRemovedIds(removedIds.filter((removed) => removed !== id)),
    /** The stored one stays unless another is picked, or none of the photos that it was made from is left. */
    thumbnail: thumbnail?.isManual || areAllReplaced ? thumbnail : null,
    onPickThumbnail,
  }
}
