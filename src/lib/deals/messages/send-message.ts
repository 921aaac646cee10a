import type { SaveAttempt } from '@/lib/backend/add-row'
import { storePhoto } from '@/lib/backend/store-photo'
import { supabase } from '@/lib/backend/supabase'
import { isPhoto, PHOTO_TYPE_ERROR } from '@/lib/base/images/photo-types'
import { type AddressCard, formatAddressCardText } from '@/lib/deals/addresses/address-card'
import type { Pair } from './message-queries'

export const MAX_MESSAGE_LENGTH = 5000
const MAX_PHOTO_BYTES = 5 * 1024 * 1024
const BUCKET = 'message-images'
const YEAR_IN_SECONDS = '31536000'

/** A conversation, and the listing that it is about at the moment. */
export type Thread = Pair & { listingId: string | null }

/** Returns why a picked file can't be sent, or `null`. */
export function validateChatPhoto(file: File): string | null {
  if (file.size > MAX_PHOTO_BYTES) return 'Image must be under 5MB'
  return isPhoto(file) ? null : PHOTO_TYPE_ERROR
}

export async function sendMessage(row: SaveAttempt, thread: Thread, text: string, photo: File | null) {
  const image_url = photo && (await uploadPhoto(thread.userId, photo))
  await insertMessage(row, thread, { body: text.trim(), image_url })
}

/** The body repeats the card as text, for screens that don't render cards. */
export async function sendAddressCard(row: SaveAttempt, thread: Thread, card: AddressCard) {
  await insertMessage(row, thread, { body: formatAddressCardText(card), address_card: card })
}

async function insertMessage(
  { id, store }: SaveAttempt,
  { userId, peerId, listingId }: Thread,
  content: { body: string; image_url?: string | null; address_card?: AddressCard },
) {
  const messages = supabase.from('messages')
  const thread = { sender_id: userId, recipient_id: peerId, listing_id: listingId }
  await store('messages', () => messages.insert({ id, ...thread, ...content }).throwOnError())
}

/** The bucket is public, so the name has a random part: a time alone could be guessed. */
async function uploadPhoto(userId: string, photo: File): Promise<string> {
  const secret = crypto.getRandomValues(new Uint32Array(4)).join('')
  const path = await storePhoto(photo, {
    bucket: BUCKET,
    name: `${userId}/${Date.now()}${secret}`,
    maxDim: 1400,
    quality: 0.8,
    cacheControl: YEAR_IN_SECONDS,
  })
  return supabase.storage.from(BUCKET).getPublicUrl(path).data.publicUrl
}
