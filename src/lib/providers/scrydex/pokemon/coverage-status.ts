import { type CoverageCounts, readCounts } from '../paged-coverage'

type PriceFlag = { price_sync_exhausted_at: string | null; price_sync_retry_after: string | null }

export type CoverageFacts = CoverageCounts &
  PriceFlag & {
    cards_with_raw_prices: number | null
    last_job_status: string | null
    _price_pages_done: boolean | null
  }

export type CoverageStatus =
  | 'error'
  | 'not_synced'
  | 'cards_partial'
  | 'cards_partial_prices_partial'
  | 'prices_missing'
  | 'price_unavailable'
  | 'prices_partial'
  | 'raw_ready_graded_unavailable'
  | 'ready'

/** Returns whether the expansion is flagged as having no prices. Expired flags are kept, but don't count. */
export const isPriceUnavailableActive = (row: PriceFlag, now: number) =>
  row.price_sync_exhausted_at !== null && Date.parse(row.price_sync_retry_after ?? '') > now

/**
 * Returns the status. Once all cards and price pages are imported, it is "ready" even if some cards have no
 * price.
 */
export function coverageStatus(row: CoverageFacts, now: number): CoverageStatus {
  const { expected, synced, priced } = readCounts(row)
  if (synced === 0) return row.last_job_status === 'error' ? 'error' : 'not_synced'
  if (expected !== null && synced < expected)
    return priced > 0 ? 'cards_partial_prices_partial' : 'cards_partial'
  if (row._price_pages_done || priced >= synced) return 'ready'
  const isUnavailable = isPriceUnavailableActive(row, now)
  if (priced === 0) return isUnavailable ? 'price_unavailable' : 'prices_missing'
  return isUnavailable && (row.cards_with_raw_prices ?? 0) >= synced
    ? 'raw_ready_graded_unavailable'
    : 'prices_partial'
}

const SPELLINGS = [
  ['en', 'EN', 'english', 'English'],
  ['ja', 'JA', 'japanese', 'Japanese', 'jp', 'JP'],
]

/** Returns all spellings of a language's code in the database, or null for all languages. */
export function languageVariants(language: string | undefined) {
  const wanted = language?.trim().toLowerCase()
  if (!language || !wanted) return null
  return (
    SPELLINGS.find((codes) => codes.includes(wanted)) ?? [
      language,
      language.toLowerCase(),
      language.toUpperCase(),
    ]
  )
}
