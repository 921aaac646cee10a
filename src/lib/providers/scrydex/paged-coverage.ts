export type CoverageCounts = {
  expected_card_count: number | null
  synced_card_count: number | null
  cards_with_prices: number | null
}
type Progress = CoverageCounts & { cards_pages_done: boolean | null; prices_pages_done: boolean | null }

export type PagedStatus =
  'not_started' | 'cards_partial' | 'cards_synced_no_prices' | 'prices_partial' | 'ready'

export const readCounts = (row: CoverageCounts) => ({
  expected: row.expected_card_count,
  synced: row.synced_card_count ?? 0,
  priced: row.cards_with_prices ?? 0,
})

/**
 * Once all pages of cards and prices are imported, a set is "ready" even if some cards have no price, since
 * the source has none for them.
 */
export function lorcanaStatus(row: Progress): PagedStatus {
  const { expected, synced, priced } = readCounts(row)
  if (synced === 0) return 'not_started'
  if (expected !== null && synced < expected && !row.cards_pages_done) return 'cards_partial'
  if (row.prices_pages_done) return 'ready'
  if (priced === 0) return 'cards_synced_no_prices'
  return priced < synced ? 'prices_partial' : 'ready'
}

/**
 * Like `lorcanaStatus`, but until all price pages are imported, "ready" also requires that the expected
 * number of cards is known and reached.
 */
export function opEnStatus(row: Progress): PagedStatus {
  const status = lorcanaStatus(row)
  if (status !== 'ready' || row.prices_pages_done) return status
  const { expected, synced } = readCounts(row)
  return expected !== null && synced >= expected ? 'ready' : 'cards_partial'
}
