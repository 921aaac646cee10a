import { pressForRow } from '@/lib/backend/add-row'
import type { TablesInsert } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import { newId } from '@/lib/base/new-id'
import type { ListingPhoto } from '@/lib/listings/photos/listing-photos'
import {
  type UploadedPhotos,
  uploadListingPhotos,
  uploadListingThumbnail,
} from '@/lib/listings/photos/store-listing-photos'
import { updateListingReference } from '@/lib/listings/update-listing-reference'

type NewListing = {
  row: TablesInsert<'listings'>
  photos: readonly Pick<ListingPhoto, 'file' | 'role'>[]
  thumbnail: File | null
}

/**
 * Prepares the submission of one listing. The files go first, because they take long; then the listing is stored with
 * all its photos, or not at all. Calling it again after a failure only uploads what is missing. Once `signal` has
 * ended, no listing remains.
 */
export function prepareSubmission() {
  const id = newId()
  const uploaded: UploadedPhotos = new Map()
  const thumbnails = new Map<File, string>()
  /** The listing as it was last sent. */
  let sent: string | null = null
  let mayBeStored = false

  async function withdraw() {
    if (!sent) return
    await supabase.from('listings').delete().eq('id', id).throwOnError()
    mayBeStored = false
  }

  async function isStored() {
    const { data } = await supabase.from('listings').select('id').eq('id', id).maybeSingle().throwOnError()
    return data !== null
  }

  async function submit({ row, photos, thumbnail }: NewListing, signal: AbortSignal): Promise<void> {
    const owner = { sellerId: row.seller_id, listingId: id }
    const upload = { stamp: Date.now(), signal }
    try {
      const images = await uploadListingPhotos(owner, photos, { ...upload, uploaded })
      if (thumbnail && !thumbnails.has(thumbnail)) {
        try {
          thumbnails.set(thumbnail, await uploadListingThumbnail(owner, thumbnail, upload))
        } catch (error) {
          // A listing without a thumbnail shows its first photo, so this costs nothing that matters.
          if (!signal.aborted) console.warn('The listing is stored without its thumbnail:', error)
        }
      }
      signal.throwIfAborted()

      const listing = { ...row, id, thumbnail_url: thumbnail && thumbnails.get(thumbnail) }
      const content = JSON.stringify([listing, images])
      // The last try may have stored it, and only its answer was lost. Staff may even have approved it since.
      if (content !== sent || !(await isStored())) {
        await withdraw()
        sent = content
        mayBeStored = true
        await pressForRow({ id }, content).store('listings', () =>
          supabase.rpc('submit_listing', { _listing: listing, _photos: images }).throwOnError(),
        )
      }
      if (row.market_reference_card_id) await updateListingReference(id)
      signal.throwIfAborted()
    } catch (error) {
      await withdraw().catch((cause) => console.warn('The listing may have been stored all the same:', cause))
      throw error
    }
  }

  return { submit, mayBeStored: () => mayBeStored }
}
