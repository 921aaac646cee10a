/*
 * Reads one member's wishlist rows with their listings joined in and turns each listing into card
 * data. The user id is part of the query key, so every member has a cache entry of their own.
 */
import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { logQueryError } from '@/lib/log-query-error'
import { mapListingRowToCard } from './listing-card-data'

/** What a member saved, the latest first. Listings that are gone or hidden leave no gap. */
export const wishlistQuery = (userId: string) =>
  queryOptions({
    queryKey: ['wishlist', userId],
    queryFn: async () => {
      const { data, error } = await supabase
        .from('wishlists')
        .select(
          `listing:listings(id, title, price, game, condition, category, grading_company, grade, language,
          thumbnail_url, listing_images(image_url, thumbnail_url, display_order))`,
        )
        .eq('user_id', userId)
        .order('created_at', { ascending: false })
      if (error) {
        logQueryError('wishlist', 'saved_listings', error.message)
        throw error
      }
      // A null listing becomes an empty array, which `flatMap` drops: [A, null, B] gives two
      // cards.
      return data.flatMap(({ listing }) => (listing ? [mapListingRowToCard(listing)] : []))
    },
  })
