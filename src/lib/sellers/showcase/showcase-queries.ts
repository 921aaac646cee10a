/*
 * Reads a member's showcase and writes the changes to it. A new item ends up in
 * `createShowcaseItem`, whether it starts from uploaded photos or from a listing, whose facts and
 * pictures are copied into the row. Deleting and featuring ask for the changed ids back, so that a
 * write that matched no row becomes an error instead of a silent success. The writes leave the
 * cached list alone, so their callers must invalidate it.
 */
import { queryOptions } from '@tanstack/react-query'
import type { SaveAttempt } from '@/lib/backend/add-row'
import type { Tables, TablesInsert } from '@/lib/backend/database-types'
import { readAll } from '@/lib/backend/read-all'
import { storePhoto } from '@/lib/backend/store-photo'
import { supabase } from '@/lib/backend/supabase'
import { findCover } from '@/lib/listings/listing-card-data'

export type ShowcaseItem = Tables<'showcase_items'>

const BUCKET = 'listing-images'
const GONE = 'This item is no longer in your showcase.'

export const showcaseItemsQuery = (userId: string) =>
  queryOptions({
    queryKey: ['showcase-items', userId],
    queryFn: () => fetchShowcaseItems(userId),
    staleTime: 30_000,
  })

function fetchShowcaseItems(userId: string): Promise<ShowcaseItem[]> {
  // The featured item comes first, then `display_order` decides, then the newest. The id settles
  // what is still tied, so that equal rows keep their order from one read to the next.
  return readAll(() =>
    supabase
      .from('showcase_items')
      .select('*')
      .eq('user_id', userId)
      .order('is_featured', { ascending: false })
      .order('display_order')
      .order('created_at', { ascending: false })
      .order('id'),
  )
}

/** The owner's newest listings of any status. One of them can be copied to the showcase. */
export const showcaseSourcesQuery = (userId: string) =>
  queryOptions({
    queryKey: ['my-listings-min', userId],
    queryFn: async () => {
      const { data } = await supabase
        .from('listings')
        .select('id, title, thumbnail_url, status, listing_images(image_url, display_order)')
        .eq('seller_id', userId)
        .order('created_at', { ascending: false })
        .limit(80)
        .throwOnError()
      return data
    },
  })

/** Uploads a photo and returns its public URL. */
export async function uploadShowcasePhoto(file: File, userId: string): Promise<string> {
  // Each upload gets a new random name, so a replaced photo has a new URL and browsers can keep
  // the old one cached.
  const name = `showcase/${userId}/${crypto.randomUUID()}`
  const path = await storePhoto(file, {
    bucket: BUCKET,
    name,
    maxDim: 1600,
    quality: 0.85,
    cacheControl: '31536000',
  })
  return supabase.storage.from(BUCKET).getPublicUrl(path).data.publicUrl
}

export async function createShowcaseItem({ id, store }: SaveAttempt, item: TablesInsert<'showcase_items'>) {
  const items = supabase.from('showcase_items')
  // The id of the save attempt is spread last, so that it wins over an id in `item`.
  await store('showcase_items', () => items.insert({ ...item, id }).throwOnError())
}

export async function addFromListing(row: SaveAttempt, listingId: string, userId: string) {
  const { data: listing } = await supabase
    .from('listings')
    .select('title, thumbnail_url, game, set_name, card_number, listing_images(image_url, display_order)')
    .eq('id', listingId)
    .maybeSingle()
    .throwOnError()
  if (!listing) throw new Error('Listing not found')
  const { listing_images, thumbnail_url, ...facts } = listing
  // The cover's full image is preferred, and the listing's thumbnail stands in if there is none.
  // The thumbnail falls back to that image in turn, so a listing with just one of the two fills
  // both columns.
  const image_url = findCover(listing_images)?.image_url ?? thumbnail_url
  const photos = { image_url, thumbnail_url: thumbnail_url ?? image_url }
  await createShowcaseItem(row, { ...facts, ...photos, user_id: userId, listing_id: listingId })
}

export async function deleteShowcaseItem(id: string): Promise<void> {
  const { data } = await supabase.from('showcase_items').delete().eq('id', id).select('id').throwOnError()
  if (data.length === 0) throw new Error(GONE)
}

/** Pins or unpins an item as the grail. The database unpins the previous one in the same statement. */
export async function setFeatured(id: string, is_featured: boolean): Promise<void> {
  const { data } = await supabase
    .from('showcase_items')
    .update({ is_featured })
    .eq('id', id)
    .select('id')
    .throwOnError()
  if (data.length === 0) throw new Error(GONE)
}
