import { queryOptions } from '@tanstack/react-query'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'
import { HOUR } from '@/lib/base/time-units'

export type OwnListing = Awaited<ReturnType<typeof fetchOwnListings>>[number]

export const ownListingsQuery = (userId: string) =>
  queryOptions({ queryKey: ['my-listings', userId], queryFn: () => fetchOwnListings(userId) })

function fetchOwnListings(sellerId: string) {
  return readAll(() =>
    supabase
      .from('listings')
      .select(
        `id, seller_id, title, price, game, category, status, is_suspicious, sold_at, sale_confirmation_status,
      shipping_available, meetup_available, rejection_reason, reserved_until, allow_backup_inquiries, reserved_for_username, reserved_note, listing_images(image_url, display_order)`,
      )
      .eq('seller_id', sellerId)
      .order('created_at', { ascending: false })
      .order('id')
      .order('display_order', { referencedTable: 'listing_images' })
      .limit(1, { referencedTable: 'listing_images' }),
  )
}

export async function deleteListing(id: string) {
  const { data } = await supabase.from('listings').delete().eq('id', id).select('id').throwOnError()
  if (data.length === 0) throw new Error("This listing couldn't be deleted.")
}

/** Puts a reserved listing back on offer. */
export async function releaseListing(id: string) {
  await supabase.rpc('unreserve_listing', { _id: id }).throwOnError()
}

/**
 * Lets a paused price follow the market again. If it was paused after a large swing, this accepts the new
 * price.
 */
export async function resumeAutoPricing(listingId: string) {
  await supabase.rpc('resume_auto_pricing', { _listing_id: listingId }).throwOnError()
}

/** Moves a listing to the top of the lists, at most once a day. Returns the time of the bump. */
export async function bumpListing(listingId: string): Promise<string> {
  const { data, error } = await supabase.rpc('bump_listing', { _listing_id: listingId })
  // The message starts with a machine-readable code and a colon.
  if (error) throw new Error(error.message.replace(/^[^:]*:\s*/, ''))
  return data ?? new Date().toISOString()
}

/** Describes how long ago a sale was, in the wording of the seller's own list. */
export function describeSaleAge(soldAt: string, now: number): string {
  const hours = (now - Date.parse(soldAt)) / HOUR
  if (hours < 24) return 'Sold today'
  return hours < 168 ? 'Found buyer' : 'Deal completed'
}
