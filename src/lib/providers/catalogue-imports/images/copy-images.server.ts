import { createHash } from 'node:crypto'
import type { SupabaseClient } from '@supabase/supabase-js'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { failureMessage } from '@/lib/base/message-of'
import { fetchImage } from './fetch-image.server'
import type { ImageCatalogue, PicturedRow } from './image-catalogues.server'

const BUCKET = 'card-images'
const CACHE_HEADER = 'public, max-age=31536000, immutable'

/**
 * Selects the cards in `ids`, whatever their status. Without `ids`, selects the next pending cards or, with
 * `retryFailed`, the next failed ones.
 */
type Selection = { ids?: string[]; limit: number; retryFailed?: boolean }

/** Untyped, since the generated types don't support a table and columns that are chosen at run time. */
const tableOf = ({ table }: ImageCatalogue) => (supabaseAdmin as SupabaseClient).from(table)

/**
 * Copies external pictures into our storage. If one fails, its row records the error, and the next follows.
 */
export async function copyImages(catalogue: ImageCatalogue, { ids = [], limit, retryFailed }: Selection) {
  const { key, sources, pathColumns } = catalogue
  const columns = [key, ...sources, ...pathColumns].join()
  const read =
    ids.length > 0
      ? tableOf(catalogue).select(columns).in(key, ids)
      : selectWaiting(catalogue, retryFailed, columns).limit(limit)
  // Starts with those not tried for the longest time, since pictures that always fail would hold up the others.
  const sorted = read.order('image_synced_at', { nullsFirst: true }).order(key)
  const rows = (await sorted.throwOnError()).data as unknown as PicturedRow[]

  let succeeded = 0
  const errors: { id: string; error: string }[] = []
  for (const row of rows) {
    const address = sources.map((column) => row[column]).find(Boolean)
    if (!address) continue
    try {
      await copyImage(catalogue, row, address)
      succeeded++
    } catch (failure) {
      const error = failureMessage(failure)
      errors.push({ id: row[key]!, error })
      await noteAttempt(catalogue, row, {
        image_sync_status: 'failed',
        image_sync_error: error.slice(0, 500),
      })
    }
  }

  const remaining = ids.length > 0 ? 0 : await countWaiting(catalogue, retryFailed)
  return { processed: rows.length, succeeded, failed: errors.length, remaining, errors: errors.slice(0, 50) }
}

function selectWaiting(
  catalogue: ImageCatalogue,
  retryFailed: boolean | undefined,
  columns: string,
  counting?: { count: 'exact'; head: true },
) {
  return tableOf(catalogue)
    .select(columns, counting)
    .is('holvane_image_url', null)
    .or(catalogue.sources.map((column) => `${column}.neq.""`).join())
    .or(
      retryFailed ? 'image_sync_status.eq.failed' : 'image_sync_status.is.null,image_sync_status.eq.pending',
    )
}

/** Returns 0 if the count fails: the pictures have been copied already, so the call must not fail. */
async function countWaiting(catalogue: ImageCatalogue, retryFailed?: boolean) {
  const { count } = await selectWaiting(catalogue, retryFailed, catalogue.key, { count: 'exact', head: true })
  return count ?? 0
}

async function copyImage(catalogue: ImageCatalogue, row: PicturedRow, address: string) {
  const { bytes, type, extension } = await fetchImage(address, catalogue)
  const path = `${catalogue.pathOf(row)}.${extension}`
  const bucket = supabaseAdmin.storage.from(BUCKET)
  // The client's own `cacheControl` can only say "max-age=…".
  const headers = { 'cache-control': CACHE_HEADER }
  const upload = await bucket.upload(path, bytes, { contentType: type, upsert: true, headers })
  if (upload.error) throw new Error(`${catalogue.uploadFailed}: ${upload.error.message}`)

  const { publicUrl } = bucket.getPublicUrl(path).data
  if (!publicUrl) throw new Error('No public URL')
  // A new picture needs a new URL: browsers cache it for a year, and it gets the same path as the card's old
  // one.
  const version = createHash('sha256').update(bytes).digest('hex').slice(0, 8)
  const copy = {
    holvane_image_url: `${publicUrl}?v=${version}`,
    image_sync_status: 'synced',
    image_sync_error: null,
  }
  const { error } = await noteAttempt(catalogue, row, copy)
  if (error) throw new Error(`${catalogue.updateFailed}: ${error.message}`)
}

function noteAttempt(catalogue: ImageCatalogue, row: PicturedRow, outcome: PicturedRow) {
  return tableOf(catalogue)
    .update({ ...outcome, image_synced_at: new Date().toISOString() })
    .eq(catalogue.key, row[catalogue.key])
}
