import { sendWithRetries } from '@/lib/backend/send-with-retries'
import { supabase } from '@/lib/backend/supabase'
import type { ThreadMessage } from '@/lib/deals/messages/message-queries'

export const MAX_OFFER_NOTE = 500

export type Offer = NonNullable<ThreadMessage['offer']>

/** Returns the typed amount, or `null` if it isn't a positive number. */
export function readOfferAmount(text: string): number | null {
  const amount = Number(text)
  return Number.isFinite(amount) && amount > 0 ? amount : null
}

/**
 * Whether the offer was made to this user. Only they may accept or reject it, but either side may counter.
 */
export const isOfferedTo = (offer: Offer, userId: string) =>
  userId === (offer.from_role === 'buyer' ? offer.seller_id : offer.buyer_id)

// Each step also adds its message to the chat, and accepting an offer starts the deal. Making and countering
// an offer are idempotent, so they can be retried.

export async function makeOffer(listingId: string, amount: number, note: string) {
  const offer = { _listing_id: listingId, _amount: amount, _message: note.trim() }
  await sendWithRetries((signal) => supabase.rpc('make_offer', offer).abortSignal(signal).throwOnError())
}

export async function respondOffer(offer: Offer, status: 'accepted' | 'rejected') {
  await supabase.rpc('answer_offer', { _offer_id: offer.id, _status: status }).throwOnError()
}

export async function counterOffer(offer: Offer, amount: number) {
  const counter = { _offer_id: offer.id, _amount: amount }
  await sendWithRetries((signal) => supabase.rpc('counter_offer', counter).abortSignal(signal).throwOnError())
}
