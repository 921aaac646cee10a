import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'

/** `date` is a day in UTC, such as "2026-01-31". */
export type DayCount = { date: string; count: number }

type SavedListing = {
  id: string
  title: string
  price: number
  listing_images: { image_url: string; display_order: number }[]
}

/** The result of `get_admin_analytics`. The two rates are percentages, not rounded. */
export type AdminAnalytics = {
  listingsSeries: DayCount[]
  messagesSeries: DayCount[]
  dauSeries: DayCount[]
  topCategories: { category: string; listings: number; views: number }[]
  topSearches: { query: string; count: number }[]
  topSavedListings: { count: number; listing: SavedListing }[]
  totals: {
    listingsCreated: number
    messagesSent: number
    dauPeak: number
    savedListings: number
    conversionRate: number
    acceptanceRate: number
    offerCount: number
  }
}

export const analyticsQuery = () =>
  queryOptions({
    queryKey: ['admin-analytics'],
    queryFn: async () => (await supabase.rpc('get_admin_analytics').throwOnError()).data as AdminAnalytics,
  })
