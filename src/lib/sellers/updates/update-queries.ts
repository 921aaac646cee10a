import { queryOptions } from '@tanstack/react-query'
import type { SaveAttempt } from '@/lib/backend/add-row'
import type { Tables } from '@/lib/backend/database-types'
import { storePhoto } from '@/lib/backend/store-photo'
import { supabase } from '@/lib/backend/supabase'
import { isPhoto, PHOTO_TYPE_ERROR } from '@/lib/base/images/photo-types'

export type SellerUpdate = Tables<'seller_updates'>

export const MAX_UPDATE_LENGTH = 1000
const MAX_PHOTO_BYTES = 10 * 1024 * 1024
const BUCKET = 'seller-updates'
const ONE_YEAR = 31_536_000

/** The seller's 50 newest updates. If an update was taken down, RLS hides it from everyone but its seller. */
export const sellerUpdatesQuery = (sellerId: string) =>
  queryOptions({
    queryKey: ['seller-updates', sellerId],
    queryFn: async () => {
      const { data } = await supabase
        .from('seller_updates')
        .select('*')
        .eq('seller_id', sellerId)
        .order('created_at', { ascending: false })
        .limit(50)
        .throwOnError()
      return data
    },
  })

/** Returns why a file can't be added to an update, or `undefined` if it can. */
export function validateUpdatePhoto(file: File): string | undefined {
  if (!file.type.startsWith('image/')) return 'Image files only'
  if (file.size > MAX_PHOTO_BYTES) return 'Image too large (max 10MB)'
  if (!isPhoto(file)) return PHOTO_TYPE_ERROR
}

/** A new update. The signal aborts the photo's upload when the member leaves the page. */
export type UpdateDraft = { type: string; text: string; photo: File | null; signal: AbortSignal }

export async function postUpdate({ id, store }: SaveAttempt, sellerId: string, draft: UpdateDraft) {
  const body = draft.text.trim()
  if (!body) throw new Error('Write something first.')
  if (body.length > MAX_UPDATE_LENGTH) throw new Error('Update is too long (max 1000 characters).')
  const image_url = draft.photo && (await storeUpdatePhoto(sellerId, draft.photo, draft.signal))
  draft.signal.throwIfAborted()
  const updates = supabase.from('seller_updates')
  const columns = { seller_id: sellerId, update_type: draft.type, body, image_url }
  await store('seller_updates', () => updates.insert({ ...columns, id }).throwOnError())
}

/** Uploads a photo and returns a signed link to it, because the bucket is private. */
async function storeUpdatePhoto(sellerId: string, photo: File, signal: AbortSignal): Promise<string> {
  const name = `${sellerId}/${Date.now()}-${Math.random().toString(36).slice(2, 8)}`
  const path = await storePhoto(photo, { bucket: BUCKET, name, maxDim: 1600, quality: 0.88, signal })
  const link = await supabase.storage.from(BUCKET).createSignedUrl(path, ONE_YEAR)
  if (link.error) throw link.error
  return link.data.signedUrl
}

export async function deleteUpdate({ id, seller_id }: SellerUpdate): Promise<void> {
  const { data } = await supabase
    .from('seller_updates')
    .delete()
    .match({ id, seller_id })
    .select('id')
    .throwOnError()
  if (data.length === 0) throw new Error('This update is already gone.')
}
