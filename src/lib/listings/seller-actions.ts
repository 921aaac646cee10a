import { supabase } from '@/lib/backend/supabase'

/** Moves a listing to the top of the lists, once a day; gives the time of the bump. */
export async function bumpListing(listingId: string): Promise<string> {
  const { data, error } = await supabase.rpc('bump_listing', { _listing_id: listingId })
  // Before the first colon stands a code for machines.
  if (error) throw new Error(error.message.replace(/^[^:]*:\s*/, ''))
  return data ?? new Date().toISOString()
}
