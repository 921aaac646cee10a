import type { TablesInsert } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import type { PhotoOwner } from '@/lib/listings/photos/listing-photo-paths'
import type { ListingPhoto } from '@/lib/listings/photos/listing-photos'
import { storeListingPhoto, uploadListingThumbnail } from '@/lib/listings/photos/store-listing-photos'
import { updateListingReference } from '@/lib/listings/update-listing-reference'

type NewListing = {
  row: TablesInsert<'listings'>
  photos: readonly ListingPhoto[]
  thumbnail: File | null
}

const ALREADY_STORED = '23505'

/**
 * Prepares the submission of one listing. When it fails half-way, calling it again goes on with the listing that
 * is stored and the photos that are missing; a listing that was changed meanwhile replaces the stored one.
 */
export function prepareSubmission() {
  let begun: { id: string; content: string; stored: ListingPhoto[] } | null = null

  return async function submit({ row, photos, thumbnail }: NewListing): Promise<void> {
    const content = JSON.stringify(row)
    if (begun && (begun.content !== content || !startsWith(photos, begun.stored))) {
      await supabase.from('listings').delete().eq('id', begun.id).throwOnError()
      begun = null
    }
    begun ??= { id: newId(), content, stored: [] }
    const { id, stored } = begun

    const owner = { sellerId: row.seller_id, listingId: id }
    const stamp = Date.now()
    if (stored.length === 0) {
      await insertListing({ ...row, id })
      if (row.market_reference_card_id) await updateListingReference(id)
    }
    for (const photo of photos.slice(stored.length)) {
      await storeListingPhoto(
        owner,
        { file: photo.file, role: photo.role, displayOrder: stored.length },
        stamp,
      )
      stored.push(photo)
    }
    if (thumbnail) await storeThumbnail(owner, thumbnail, stamp)
  }
}

/** The id is chosen here, so that a try whose answer was lost on the way leaves no second listing. */
async function insertListing(row: TablesInsert<'listings'>) {
  const { error } = await supabase.from('listings').insert(row).select('id').single()
  if (error && error.code !== ALREADY_STORED) throw error
}

/** A listing without a thumbnail shows its first photo, so a failure here costs nothing that matters. */
async function storeThumbnail(owner: PhotoOwner, file: File, stamp: number) {
  try {
    const thumbnail_url = await uploadListingThumbnail(owner, file, stamp)
    await supabase.from('listings').update({ thumbnail_url }).eq('id', owner.listingId)
  } catch (error) {
    console.warn('The listing was stored without its thumbnail:', error)
  }
}

function startsWith(photos: readonly ListingPhoto[], stored: readonly ListingPhoto[]): boolean {
  return stored.every(({ file, role }, place) => photos[place]?.file === file && photos[place].role === role)
}

/** `crypto.randomUUID` is missing where the page is not served over https, as on a phone in the same network. */
function newId(): string {
  const hex = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  )
  return hex.join('').replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}
