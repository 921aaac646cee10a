/*
 * Reads the coverage of One Piece expansions, either all rows with a derived status or one row to
 * tell whether its cards are complete.
 */
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { opEnStatus, readCounts } from '../paged-coverage'

export async function readOpEnCoverage() {
  const rows = await readAll(() =>
    supabaseAdmin
      .from('op_en_scrydex_coverage')
      .select('*')
      .order('release_date', { ascending: false, nullsFirst: false })
      .order('expansion_id'),
  )
  return rows.map((row) => ({ ...row, status: opEnStatus(row) }))
}

export async function hasAllOpEnCards(expansionId: string) {
  const { data: row } = await supabaseAdmin
    .from('op_en_scrydex_coverage')
    .select('expected_card_count, synced_card_count, cards_with_prices')
    .eq('expansion_id', expansionId)
    .maybeSingle()
    .throwOnError()
  if (!row) return false
  const { expected, synced } = readCounts(row)
  // If the expected number is unknown, one stored card is enough. An expansion without a coverage
  // row is never complete.
  return synced >= (expected ?? 1)
}
