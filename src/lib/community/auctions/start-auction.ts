import type { NewRow } from '@/lib/backend/add-row'
import { supabase } from '@/lib/backend/supabase'
import { compressImage } from '@/lib/base/images/compress-image'
import { photoExtension } from '@/lib/base/images/photo-types'
import { uploadListingImage } from '@/lib/listings/photos/store-listing-photos'
import { type AuctionForm, checkAuctionForm, type PhotoSlotState } from './auction-form'

export type StartedAuction = { id: string; photos: Awaited<ReturnType<typeof uploadPhotos>> }

/** Stores the photos, then the auction. `addAuctionPhotos` has to follow. Both can be tried again. */
export async function startAuction(
  row: NewRow,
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
  const auction = {
    ...columns,
    image_url: cover ?? null,
    thumbnail_url: cover ?? null,
    ends_at: new Date(Date.now() + durationMs).toISOString(),
  }
  await row.store({
    insert: () => supabase.from('auctions').insert({ ...auction, id: row.id, seller_id: sellerId }),
    correct: () => supabase.rpc('correct_auction', { _id: row.id, _terms: auction }),
  })
  return { id: row.id, photos }
}

/** By file: a second try sends the same photos, and changes nothing that people may bid on by now. */
const uploaded = new WeakMap<File, string>()

async function uploadPhotos(sellerId: string, slots: readonly PhotoSlotState[], signal: AbortSignal) {
  const photos = []
  for (const [position, { file, role }] of slots.entries()) {
    if (!file) continue
    const url = uploaded.get(file) ?? (await uploadPhoto(sellerId, file, position, signal))
    photos.push({ image_url: url, thumbnail_url: url, role, display_order: position })
  }
  return photos
}

async function uploadPhoto(sellerId: string, file: File, position: number, signal: AbortSignal) {
  const shrunk = await compressImage(file)
  const path = `${sellerId}/auction-${Date.now()}-${position}.${photoExtension(shrunk)}`
  const url = await uploadListingImage(path, shrunk, signal)
  uploaded.set(file, url)
  return url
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
