/*
 * Reads the stored coverage of expansions and adds two facts to each row that are worked out here:
 * its status and whether it belongs to Pocket. Language, series and search narrow the rows in the
 * database, while status and Pocket can only be filtered after the read, which is why
 * `filterCoverage` builds on `readCoverage`.
 */
import { containsText, quoteForFilter } from '@/lib/backend/literal-search'
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { isPocketExpansion } from '@/lib/catalogue/pokemon/pokemon-pocket'
import type { CoverageFilters } from '../input-schemas'
import { coverageStatus, languageVariants } from './coverage-status'

export type CoverageRecord = Awaited<ReturnType<typeof readCoverage>>[number]

/** Reads the coverage of the matching expansions, newest release first, including those of Pocket. */
export async function readCoverage({ language, series, search }: Partial<CoverageFilters>) {
  const languages = languageVariants(language)
  const rows = await readAll(() => {
    const query = supabaseAdmin.from('pokemon_scrydex_coverage').select('*')
    // The builder changes in place, so the results of these conditional calls needn't be assigned.
    if (languages) query.filter('language_code', 'in', `(${languages.map(quoteForFilter).join()})`)
    if (series) query.eq('series', series)
    if (search) query.or(containsText('name', search))
    // Expansions can share a release date or lack one, so the id settles their order.
    return query.order('release_date', { ascending: false, nullsFirst: false }).order('expansion_id')
  })
  // One instant serves all rows, so that two expansions aren't judged by different clocks.
  const now = Date.now()
  return rows.map(({ prices_pages_done, ...row }) => {
    const record = { ...row, expansion_id: row.expansion_id!, _price_pages_done: prices_pages_done }
    return { ...record, status: coverageStatus(record, now), is_pocket: isPocketExpansion(record) }
  })
}

export async function filterCoverage(filters: CoverageFilters) {
  const rows = (await readCoverage(filters)).filter(
    (row) => (filters.includePocket || !row.is_pocket) && (!filters.status || row.status === filters.status),
  )
  // The choices come from the filtered rows, and rows without a series add none.
  const series = [...new Set(rows.flatMap((row) => row.series || []))].sort()
  return { rows, series, totalExpansions: rows.length }
}
