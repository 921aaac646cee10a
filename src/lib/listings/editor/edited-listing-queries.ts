import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { isUuid } from '@/lib/base/is-uuid'
import { LISTING_COLUMNS } from '@/lib/listings/listing-columns'

export type EditedListing = NonNullable<Awaited<ReturnType<typeof fetchEditedListing>>>

/** One save of a listing. The database writes these entries; the latest comes last. */
export type EditHistoryEntry = { edited_at: string; edited_by: string; fields: string[]; major: boolean }

/**
 * The listing to edit; `null` if it is gone, or hidden from this user. It is never cached, because the editor
 * compares changes with the listing as it was opened.
 */
export const editedListingQuery = (id: string) =>
  queryOptions({
    queryKey: ['edit-listing', id],
    queryFn: () => fetchEditedListing(id),
    staleTime: 0,
    gcTime: 0,
  })

async function fetchEditedListing(id: string) {
  if (!isUuid(id)) return null
  const { data } = await supabase
    .from('listings')
    .select(`${LISTING_COLUMNS}, listing_images(id, image_url, display_order, role)`)
    .eq('id', id)
    .order('display_order', { referencedTable: 'listing_images' })
    .maybeSingle()
    .throwOnError()
  return data
}
