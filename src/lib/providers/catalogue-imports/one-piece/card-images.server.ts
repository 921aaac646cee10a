/*
 * Reports on and runs the copying of One Piece card pictures into our storage. The copying itself
 * is done by the shared `copyImages`; the code here translates between card codes and its general
 * ids. The counts and the list of failures read the columns that it writes.
 */
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { classifyImageHost } from '@/lib/catalogue/cards/card-images'
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import { copyImages } from '../images/copy-images.server'
import { ONE_PIECE_IMAGES } from '../images/image-catalogues.server'

export async function countCardImages() {
  const rows = await readAll(() =>
    supabaseAdmin.from('dozad_cards').select('holvane_image_url, image_url, image_sync_status').order('code'),
  )
  // Two tallies in one object. The first five count each row once by where its picture is, while
  // `synced` and `failed` leave out rows still waiting: with 10 rows, 6 synced and 1 failed, 3 are
  // in neither and the coverage is that of 6 in 10.
  const counts = { supabase: 0, optcgapi: 0, bandai: 0, other: 0, missing: 0, synced: 0, failed: 0 }
  for (const row of rows) {
    // A copy outweighs the status: if a later attempt failed, the old copy still counts as synced.
    if (row.holvane_image_url) counts.synced++
    else if (row.image_sync_status === 'failed') counts.failed++
    counts[row.holvane_image_url ? 'supabase' : classifyImageHost(row.image_url)]++
  }
  return { total: rows.length, ...counts, coverage_pct: pctOf(counts.synced, rows.length) }
}

export async function copyCardImages(input: { codes?: string[]; limit: number; retryFailed?: boolean }) {
  // Without codes, or with an empty list, `copyImages` takes the next waiting cards up to `limit`.
  const ids = input.codes?.map((code) => code.toUpperCase())
  const { errors, ...counts } = await copyImages(ONE_PIECE_IMAGES, { ...input, ids })
  return { ...counts, errors: errors.map(({ id, error }) => ({ code: id, error })) }
}

export async function readFailedCardImages() {
  const { data } = await supabaseAdmin
    .from('dozad_cards')
    .select('code, name, set_code, image_url, image_sync_error, image_synced_at')
    .eq('image_sync_status', 'failed')
    .order('image_synced_at', { ascending: false })
    .limit(100)
    .throwOnError()
  return data
}
