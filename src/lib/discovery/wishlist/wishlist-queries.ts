/*
 * Reads a member's wishlist in two shapes: as listing cards, and as rows with the seller and the
 * sale status, which `listingStatusLabel` turns into a label. Both start from `wishlists` and
 * embed the listing, which can be `null`. They are cached under different keys, so a change to the
 * wishlist makes both stale.
 */
import { queryOptions } from '@tanstack/react-query'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'
import { mapListingRowToCard } from '@/lib/listings/listing-card-data'

/** The listings that a member has saved, the latest first. Those that are gone or hidden are left out. */
export const wishlistQuery = (userId: string) =>
  queryOptions({
    queryKey: ['wishlist', userId],
    queryFn: async () => {
      // `id` settles ties between entries saved at the same time, so that the order is the same on
      // each read.
      const data = await readAll(() =>
        supabase
          .from('wishlists')
          .select(
            `listing:listings(id, title, price, game, condition, category, grading_company, grade, language,
          thumbnail_url, listing_images(image_url, thumbnail_url, display_order))`,
          )
          .eq('user_id', userId)
          .order('created_at', { ascending: false })
          .order('id'),
      )
      // An empty array adds nothing, so this step both drops the entries without a listing and
      // maps the rest.
      return data.flatMap(({ listing }) => (listing ? [mapListingRowToCard(listing)] : []))
    },
  })

export type SavedListing = Awaited<ReturnType<typeof fetchSavedListings>>[number]

export const savedListingsQuery = (userId: string) =>
  queryOptions({ queryKey: ['saved-listings', userId], queryFn: () => fetchSavedListings(userId) })

/** Returns the saved listings, latest first. Those that are gone or hidden are left out. */
async function fetchSavedListings(userId: string) {
  const data = await readAll(() =>
    supabase
      .from('wishlists')
      .select(
        `listing:listings(id, title, price, status, sold_at, thumbnail_url, seller_id,
      listing_images(image_url, display_order), seller:profiles!listings_seller_id_fkey(username, display_name))`,
      )
      .eq('user_id', userId)
      .order('created_at', { ascending: false })
      .order('id'),
  )
  // `flatMap` adds a plain object as it is, so only the missing listings need an array.
  return data.flatMap(({ listing }) => listing ?? [])
}

type Status = { label: string; tone: 'good' | 'gold' | 'neutral' | 'bad' }

/**
 * The order of the tests matters: a listing with a `sold_at` is "Sold" even if its status is still
 * "approved". A status that isn't named here is shown as it is.
 */
export function listingStatusLabel({ status, sold_at }: Pick<SavedListing, 'status' | 'sold_at'>): Status {
  if (status === 'sold' || sold_at) return { label: 'Sold', tone: 'good' }
  if (status === 'approved') return { label: 'Active', tone: 'gold' }
  if (status === 'reserved') return { label: 'Reserved', tone: 'neutral' }
  if (status === 'rejected') return { label: 'Removed', tone: 'bad' }
  return { label: status, tone: 'neutral' }
}
