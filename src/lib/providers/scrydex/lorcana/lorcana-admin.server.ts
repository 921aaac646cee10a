/*
 * Gives admins three views of Lorcana data: import coverage per expansion, a text search of the
 * stored cards, and a sample of a live provider response. The first two read only the database,
 * while the sample sends a request with the configured credentials and stores nothing.
 */
import { containsText } from '@/lib/backend/literal-search'
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { LORCANA } from '@/lib/lorcana-scrydex.server'
import { scrydexFetchRaw } from '../client.server'
import type { LorcanaRawInput } from '../input-schemas'
import { lorcanaStatus } from '../paged-coverage'

export async function readLorcanaCoverage() {
  // `expansion_id` breaks ties between equal release dates, which keeps the order of the rows
  // stable between reads.
  const rows = await readAll(() =>
    supabaseAdmin
      .from('lorcana_scrydex_coverage')
      .select('*')
      .order('release_date', { ascending: false, nullsFirst: false })
      .order('expansion_id'),
  )
  // The computed status comes after the spread, so it would replace a column of the same name.
  return rows.map((row) => ({ ...row, status: lorcanaStatus(row) }))
}

export async function findStoredLorcanaCards(text: string, limit: number) {
  const { data } = await supabaseAdmin
    .from('lorcana_scrydex_cards')
    .select(
      'scrydex_id, name, version, number, rarity, expansion_id, expansion_name, expansion_code, images, variants',
    )
    .or(['name', 'scrydex_id', 'number'].map((column) => containsText(column, text.trim())).join())
    .limit(limit)
    .throwOnError()
  return data
}

/** Returns the provider's response unchanged, even an error. */
export async function sampleLorcanaEndpoint({ endpoint, expansionId, pageSize }: LorcanaRawInput) {
  // Cards of an expansion are requested by a search of all cards, so this endpoint shares its path
  // with "cards" and differs in `q` and `include`. Parameters that are null are left out of the
  // URL.
  const isOfExpansion = endpoint === 'expansion_cards'
  if (isOfExpansion && !expansionId) throw new Error('expansionId required')
  const path = `${LORCANA.apiPrefix}/${endpoint === 'expansions' ? 'expansions' : 'cards'}`
  const { url, status, ok, json } = await scrydexFetchRaw(LORCANA, path, {
    q: isOfExpansion ? `expansion.id:${expansionId}` : null,
    page: 1,
    page_size: pageSize,
    include: isOfExpansion || endpoint === 'cards_with_prices' ? 'prices' : null,
  })
  return { url, status, ok, sample: json }
}
