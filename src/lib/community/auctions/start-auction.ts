import { supabase } from '@/lib/backend/supabase'
import { compressImage } from '@/lib/base/images/compress-image'
import { photoExtension } from '@/lib/base/images/photo-types'
import { uploadListingImage } from '@/lib/listings/photos/store-listing-photos'
import { type AuctionForm, checkAuctionForm, type PhotoSlotState } from './auction-form'

export type StartedAuction = { id: string; photos: Awaited<ReturnType<typeof uploadPhotos>> }

/** Stores the photos, then the auction. `addAuctionPhotos` has to follow, and can be tried again. */
export async function startAuction(sellerId: string, form: AuctionForm): Promise<StartedAuction> {
  const { columns, durationMs } = checkAuctionForm(form)
  const photos = await uploadPhotos(sellerId, form.slots).catch((error: Error) => {
    throw new Error(`Image upload failed: ${error.message || 'unknown'}`)
  })
  const cover = photos[0]?.image_url
  const { data } = await supabase
    .from('auctions')
    .insert({
      ...columns,
      seller_id: sellerId,
      image_url: cover,
      thumbnail_url: cover,
      ends_at: new Date(Date.now() + durationMs).toISOString(),
    })
    .select('id')
    .single()
    .throwOnError()
  return { id: data.id, photos }
}

async function uploadPhotos(sellerId: string, slots: readonly PhotoSlotState[]) {
  const photos = []
  for (const [position, { file, role }] of slots.entries()) {
    if (!file) continue
    const shrunk = await compressImage(file)
    const path = `${sellerId}/auction-${Date.now()}-${position}.${photoExtension(shrunk)}`
    const url = await uploadListingImage(path, shrunk)
    photos.push({ image_url: url, thumbnail_url: url, role, display_order: position })
  }
  return photos
}

export async function addAuctionPhotos({ id, photos }: StartedAuction): Promise<void> {
  // Rows of an attempt whose answer was lost are kept as they are.
  const { error } = await supabase.from('auction_images').upsert(
    photos.map((photo) => ({ ...photo, auction_id: id })),
    { onConflict: 'auction_id,display_order', ignoreDuplicates: true },
  )
  if (!error) return
  // Somebody has already bid on the auction as it stands.
  if (error.code === '42501') throw error
  console.error('auction_images insert failed', error)
  throw new Error(
    'Your auction is running, but its photos were not added. Press "Start Auction" again to add them.',
  )
}
