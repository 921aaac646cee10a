import { supabase } from '@/lib/backend/supabase'
import { compressImage } from '@/lib/base/images/compress-image'
import { photoExtension } from '@/lib/base/images/photo-types'
import { uploadListingImage } from '@/lib/listings/photos/store-listing-photos'
import { type AuctionForm, checkAuctionForm, type PhotoSlotState } from './auction-form'

const ALREADY_STORED = '23505'

export type StartedAuction = { id: string; photos: Awaited<ReturnType<typeof uploadPhotos>> }

/**
 * Stores the photos, then the auction. `addAuctionPhotos` has to follow. Both can be tried again; the auction then
 * keeps its id.
 */
export async function startAuction(
  id: string,
  sellerId: string,
  form: AuctionForm,
  signal: AbortSignal,
): Promise<StartedAuction> {
  const { columns, durationMs } = checkAuctionForm(form)
  const photos = await uploadPhotos(sellerId, form.slots, signal).catch((error: Error) => {
    signal.throwIfAborted()
    throw new Error(`Image upload failed: ${error.message || 'unknown'}`)
  })
  // The last chance: nobody can cancel an auction.
  signal.throwIfAborted()
  const cover = photos[0]?.image_url
  const { error } = await supabase.from('auctions').insert({
    ...columns,
    id,
    seller_id: sellerId,
    image_url: cover,
    thumbnail_url: cover,
    ends_at: new Date(Date.now() + durationMs).toISOString(),
  })
  // It runs already when only the answer to an earlier try was lost.
  if (error && error.code !== ALREADY_STORED) throw error
  return { id, photos }
}

async function uploadPhotos(sellerId: string, slots: readonly PhotoSlotState[], signal: AbortSignal) {
  const photos = []
  for (const [position, { file, role }] of slots.entries()) {
    if (!file) continue
    const shrunk = await compressImage(file)
    const path = `${sellerId}/auction-${Date.now()}-${position}.${photoExtension(shrunk)}`
    const url = await uploadListingImage(path, shrunk, signal)
    photos.push({ image_url: url, thumbnail_url: url, role, display_order: position })
  }
  return photos
}

/** Answers why the photos are missing for good, if they are. */
export async function addAuctionPhotos({ id, photos }: StartedAuction): Promise<string | null> {
  // Rows of an attempt whose answer was lost are kept as they are.
  const { error } = await supabase.from('auction_images').upsert(
    photos.map((photo) => ({ ...photo, auction_id: id })),
    { onConflict: 'auction_id,display_order', ignoreDuplicates: true },
  )
  if (!error) return null
  if (error.code === '42501') {
    const { data: auction } = await supabase
      .from('auctions')
      .select('status, bid_count, auction_images(id)')
      .eq('id', id)
      .single()
      .throwOnError()
    if (auction.auction_images.length === photos.length) return null
    // Nothing is added to what people have bid on.
    if (auction.bid_count > 0 || auction.status === 'ended') return error.message
    throw error
  }
  console.error('auction_images insert failed', error)
  throw new Error(
    'Your auction is running, but its photos were not added. Press "Start Auction" again to add them.',
  )
}
