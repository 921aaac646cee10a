import type { Tables } from '@/lib/backend/database-types'
import { sendWithRetries } from '@/lib/backend/send-with-retries'
import { supabase } from '@/lib/backend/supabase'

export const MAX_OFFER_NOTE = 500

export type Offer = Pick<
  Tables<'offers'>,
  'id' | 'listing_id' | 'listing_title' | 'buyer_id' | 'seller_id' | 'amount' | 'status' | 'from_role'
>

/** The typed amount, or `null` when it is no number above 0. */
export function readOfferAmount(text: string): number | null {
  const amount = Number(text)
  return Number.isFinite(amount) && amount > 0 ? amount : null
}

/** Only the side that an offer was made to accepts or rejects it; either side may counter. */
export const isOfferedTo = (offer: Offer, userId: string) =>
  userId === (offer.from_role === 'buyer' ? offer.seller_id : offer.buyer_id)

// Each step also writes its message into the chat, and an acceptance starts the deal. Sending the same offer
// again changes nothing.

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
