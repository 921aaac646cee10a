import type { SaveAttempt } from '@/lib/backend/add-row'
import { supabase } from '@/lib/backend/supabase'
import { compressImage } from '@/lib/base/images/compress-image'
import { photoExtension } from '@/lib/base/images/photo-types'
import { uploadListingImage } from '@/lib/listings/photos/store-listing-photos'
import { type AuctionForm, checkAuctionForm, type PhotoSlotState } from './auction-form'

export type AuctionStart = { sellerId: string; form: AuctionForm; signal: AbortSignal }

/** Uploads the photos, then saves the auction together with them. */
export async function startAuction({ id, store }: SaveAttempt, { sellerId, form, signal }: AuctionStart) {
  const { columns, durationMs } = checkAuctionForm(form)
  const photos = await uploadPhotos(sellerId, form.slots, signal).catch((error: Error) => {
    signal.throwIfAborted()
    throw new Error(`Image upload failed: ${error.message || 'unknown'}`)
  })
  // This is the last chance to abort: once started, an auction can't be cancelled.
  signal.throwIfAborted()
  const now = Date.now()
  const times = { created_at: new Date(now).toISOString(), ends_at: new Date(now + durationMs).toISOString() }
  const auction = { ...columns, ...times, id }
  await store('auctions', () =>
    supabase.rpc('start_auction', { _auction: auction, _photos: photos }).throwOnError(),
  )
}

/** The URLs of uploaded photos by file, so that the next attempt only uploads what is missing. */
const uploaded = new WeakMap<File, string>()

async function uploadPhotos(sellerId: string, slots: readonly PhotoSlotState[], signal: AbortSignal) {
  const photos = []
  for (const [display_order, { file, role }] of slots.entries()) {
    if (!file) continue
    const image_url = uploaded.get(file) ?? (await uploadPhoto(sellerId, file, display_order, signal))
    photos.push({ image_url, role, display_order })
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
