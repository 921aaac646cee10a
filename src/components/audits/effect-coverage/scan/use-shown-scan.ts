/*
 * Derives the shown scan in two memoised steps, so a filter change repeats the filtering but not
 * `readScan`.
 */
import { useQuery } from '@tanstack/react-query'
import { useDeferredValue, useMemo, useState } from 'react'
import { latestScanQuery } from '@/lib/audits/effect-coverage/scan-queries'
import { filterCards, NO_FILTERS, readScan } from '@/lib/audits/effect-coverage/shown-scan'

export type ShownScanState = ReturnType<typeof useShownScan>

/** Returns the newest saved scan, and a copy with only the cards that pass the filters. */
export function useShownScan() {
  const query = useQuery(latestScanQuery())
  const [filters, setFilters] = useState(NO_FILTERS)
  // Inputs bound to `filters` update at once, while the filtering may lag behind.
  const appliedFilters = useDeferredValue(filters)
  const scan = useMemo(() => (query.data ? readScan(query.data) : null), [query.data])
  // Null until a scan is loaded. Missing families and skipped cards stay unfiltered.
  const filtered = useMemo(
    () => scan && { ...scan, cards: filterCards(scan.cards, appliedFilters) },
    [scan, appliedFilters],
  )
  return { query, scan, filtered, filters, setFilters }
}
